#pragma once
#include "engine/base/event.h"
#include "engine/scene/template.h"
#include "engine/ui/controls/toggle.h"

namespace ui {

// A row of dots, one for each page. It shows which page is seen, and a tap on a dot asks for
// another. With a single page it is hidden.
//
//   <HorizontalGroup/><ToggleGroup/><Pagination circleTemplate="controls/page_dot"/>
class Pagination : public engine::Component {
 public:
  engine::Event<int> IndexChangedByClick;

  // The page is set only where the number of pages is new.
  void Initialize(int pagesCount, int initialPage);

  int Index() const { return _index; }
  void SetIndex(int index);  // beyond the end: the last page

 private:
  void AddCircle();

  engine::TemplateRef _circleTemplate;
  std::vector<engine::Toggle*> _circles;  // those beyond the pages are hidden
  int _pagesCount = -1;
  int _index = 0;

 public:
  using Described = engine::Fields<&Pagination::_circleTemplate>;
};
inline const bool PaginationKnown = engine::Know<Pagination>();

}  // namespace ui

#pragma once
#include "engine/ui/controls/button.h"
#include "engine/ui/graphics/text.h"

namespace ui::gallery {

// A difficulty to choose: as many squares as it is hard, and a stitched frame if it is the present
// one.
class DifficultyRow : public engine::Button {
 public:
  int Level() const { return level; }
  const std::string& Name() const { return _name->GetText(); }
  void SetChosen(bool isChosen) { _frame->SetActive(isChosen); }

  void OnCreate() override {
    for (int i = 0; i < level; ++i) _squares.at(i)->SetPaint(engine::Paint::Named("accent"));
  }

 private:
  int level = 0;
  std::vector<engine::Ref<engine::Graphic>> _squares;
  engine::Ref<engine::Text> _name;
  engine::Ref<engine::Node> _frame;

 public:
  using Described = engine::Extends<Button, &DifficultyRow::level, &DifficultyRow::_squares,
                                    &DifficultyRow::_name, &DifficultyRow::_frame>;
};
inline const bool DifficultyRowKnown = engine::Know<DifficultyRow>();

}  // namespace ui::gallery

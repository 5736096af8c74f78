#include "ui/gallery/sheet_example.h"

namespace ui::gallery {

void SheetExample::Open(Choice choice) {
  _choice = std::move(choice);
  for (const auto& row : _view->_rows) row->SetChosen(row->Level() == _choice.Present);
}

void SheetExample::OnSubscribe() {
  _manager->OnEscape = [this] { _manager->Back(); };
  _view->_closeButton->Clicked.Add(WhileSubscribed(), _manager->OnEscape);
  _view->_outside->Clicked.Add(WhileSubscribed(), _manager->OnEscape);
  for (const auto& row : _view->_rows)
    row->Clicked.Add(WhileSubscribed(), [this, row] {
      _choice.OnChosen(*row);
      _manager->Back();
    });
}

}  // namespace ui::gallery

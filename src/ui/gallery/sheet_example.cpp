/*
 * Marks the row that the sheet is opened with, and answers with the row that is tapped. A row's
 * index, counted from 0, serves for both.
 */
#include "ui/gallery/sheet_example.h"

namespace ui::gallery {

void SheetExample::Open(Choice choice) {
  _choice = std::move(choice);
  for (int i = 0; i < static_cast<int>(_view->_rows.size()); ++i)
    _view->_rows[i]->SetChosen(i == _choice.Present);
  // The last row is locked whatever the choice is; back() needs at least one row.
  _view->_rows.back()->SetState(DifficultyState::locked, "Solve 3 more Expert games");
}

void SheetExample::OnSubscribe() {
  _manager->OnEscape = [this] { _manager->Back(); };
  _view->_closeButton->Clicked.Add(WhileSubscribed(), _manager->OnEscape);
  _view->_outside->Clicked.Add(WhileSubscribed(), _manager->OnEscape);
  for (int i = 0; i < static_cast<int>(_view->_rows.size()); ++i)
    _view->_rows[i]->Clicked.Add(WhileSubscribed(), [this, i] {
      _choice.OnChosen(i, _view->_rows[i]->Name());
      _manager->Back();
    });
}

}  // namespace ui::gallery

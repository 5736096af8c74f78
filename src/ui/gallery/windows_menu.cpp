/*
 * Opens an example window for each button of the menu. Most need nothing from it; the sheet gets
 * the present difficulty and a callback, through which its answer comes back into the menu.
 */
#include "ui/gallery/windows_menu.h"

#include "ui/gallery/alert_example.h"
#include "ui/gallery/list_example.h"
#include "ui/gallery/sheet_example.h"
#include "ui/gallery/turning_example.h"

namespace ui::gallery {

void WindowsMenu::OnSubscribe() {
  _listButton->Clicked.Add(WhileSubscribed(), [this] { _manager->Open<ListExample>(); });
  _sheetButton->Clicked.Add(WhileSubscribed(), [this] { ChooseDifficulty(); });
  _alertButton->Clicked.Add(WhileSubscribed(), [this] { _manager->Open<AlertExample>(true); });
  _turningButton->Clicked.Add(WhileSubscribed(), [this] { _manager->Open<TurningExample>(); });
}

void WindowsMenu::ChooseDifficulty() {
  // Runs later, when a row is tapped, and writes into the menu. The index is kept beside the name
  // so that the next sheet can mark the same row.
  const auto choose = [this](int difficulty, const std::string& name) {
    _chosen = difficulty;
    _difficulty->SetText(name);
  };
  _manager->Open<SheetExample>({.Present = _chosen, .OnChosen = choose}, true);
}

}  // namespace ui::gallery

/*
 * Builds a row for each configured setting that is to be shown, fills the rows from the stored
 * values when the window appears, and stores every change a switch makes. CreateItems fills
 * _settingsViewItems, which showing and subscribing then walk. Open has to store the model before
 * that, since its GameType decides what each row shows and whether it can be moved. A change
 * arrives in OnToggled, which stores and reports it and may move related switches through Set, so
 * that OnToggled runs again for each of those.
 */
#include "menus/settings/settings_window_controller.h"

#include "board/contract/fast_mode.h"
#include "core/container/project_context.h"
#include "core/container/scene_helper.h"
#include "core/util/screen_utils.h"
#include "menus/settings/theme_selector_popup_controller.h"
#include "menus/settings/ways.h"
#include "puzzle/analytics/sudoku_analytics.h"
#include "puzzle/progress/game_constants.h"
#include "puzzle/progress/game_helpers.h"
#include "puzzle/progress/user_profile_manager.h"
#include "puzzle/session/autocomplete_manager.h"

namespace menus {

using core::Service;
using puzzle::GameType;
using puzzle::GlobalSettings;
using puzzle::SettingsConfigItem;
using puzzle::SudokuAnalytics;
using enum puzzle::SettingsItemType;

namespace {

const puzzle::SOSettingsConfig& Config() {
  return Service<puzzle::ISettingsConfigManager>().CurrentSettingsConfig();
}

bool IsOnlyOrdinaryScored() { return puzzle::GameplayDataUtils::IsOnlyStandardDifficultyScores(); }

}  // namespace

std::string SettingsWindowController::ScreenId() const { return puzzle::WindowsId::SettingsWindow; }

// Rows -------------------------------------------------------------------------------------------

void SettingsWindowController::OnInit() { CreateItems(); }

void SettingsWindowController::CreateItems() {
  using puzzle::SettingsViewItemState;
  // While this is null, the current group has neither title nor card yet. The first visible row
  // makes both.
  engine::Node* card = nullptr;
  std::string group;
  for (const auto& [type, item] : Config().settingsItemsDictionary) {
    // The group changes before the row is tested for being hidden. So if the item that starts a
    // group is hidden, the next visible item still gets a new card under that group's title and
    // doesn't join the card before it.
    if (item.viewState == SettingsViewItemState::Single ||
        item.viewState == SettingsViewItemState::GroupStart) {
      card = nullptr;
      group = item.groupLocalizationKey;
    }
    if (Service<GlobalSettings>().GetHideInSettingsPanelValue(type) || SettingsDisabled(type))
      continue;
    // A group without rows has no title either.
    if (!card) {
      sectionTemplate.Get()->Instantiate<engine::Text>(_cards.Get())->SetKey(group);
      card = cardTemplate.Get()->Instantiate(_cards.Get());
    }
    const bool isDescribed =
        !item.withoutDescriptionPanel && !item.descriptionLocalizationKey.empty();
    auto* row = (isDescribed ? describedRowTemplate : rowTemplate)
                    .Get()
                    ->Instantiate<SettingsViewItem>(card);
    row->Owner().Id = engine::EnumName(type);
    row->SetTitleText(item.titleLocalizationKey);
    if (isDescribed) row->SetDescriptionText(item.descriptionLocalizationKey);
    _settingsViewItems[type] = row;
    // The popover belongs to the limit of mistakes and hangs on its row. If that row is hidden,
    // the popover keeps its parent.
    if (type == MistakesLimit) _popover->Owner().SetParent(&row->Owner());
  }
}

// These get no row at all, whatever the configuration says. IsSettingsItemActive is the milder
// rule: the row is there, but locked.
bool SettingsWindowController::SettingsDisabled(Type type) {
  return type == Vibration || (type == NumberFirstInput && board::FastModeHelper::IsEnabled()) ||
         (type == Autocomplete && !puzzle::AutocompleteManager::IsEnabled());
}

bool SettingsWindowController::IsSettingsItemActive(Type type) const {
  const GameType game = _settingsWindowModel.GameType;
  // With only ordinary scores this alone decides about the score switch, and the configuration's
  // list of games is not asked.
  if (type == Score && IsOnlyOrdinaryScored())
    return game == GameType::Default || game == GameType::SecretLevel;
  const SettingsConfigItem* item = Config().GetSettingsConfigItem(type);
  return std::ranges::find(item->disabledInGames, game) == item->disabledInGames.end();
}

// This switch depends on another one, so it has its own rule. In ordinary games it can be moved
// only while no limit of mistakes is stored; with a limit, the check has to stay on.
bool SettingsWindowController::GetToggleAutoCheckMistakesInteractable() const {
  switch (_settingsWindowModel.GameType) {
    case GameType::MathPuzzle:
      return false;
    case GameType::LiveOps:
      return IsSettingsItemActive(AutoCheckMistakes);
    default:
      return !Service<GlobalSettings>().GetValue(MistakesLimit);
  }
}

// What a level rules itself is shown as the level has it, and stays stored as the player wants it.
bool SettingsWindowController::GetItemValue(Type type) const {
  const GameType game = _settingsWindowModel.GameType;
  const bool value = Service<GlobalSettings>().GetValue(type);
  // Here everything but these two shows as off, even if it is stored as on.
  if (game == GameType::MathPuzzle) return (type == Sound || type == ScreenAutoLock) && value;
  // These two show as on even if the player has stored them as off.
  if (game == GameType::LiveOps && (type == MistakesLimit || type == AutoCheckMistakes))
    return true;
  const bool isSpecial = game == GameType::LiveOps || game == GameType::DailyChallenge;
  if (isSpecial && type == Score && IsOnlyOrdinaryScored()) return false;
  return value;
}

// Coming and going -------------------------------------------------------------------------------

void SettingsWindowController::Open(OptionsWindowModel model) {
  _settingsWindowModel = std::move(model);
  SudokuAnalytics::SendSettingsOpen();
  // From is read from the member, because the parameter has been moved away by now.
  SudokuAnalytics::SendScreen(ScreenId(), _settingsWindowModel.From);
}

// Rows are kept between showings, so their locks and values are set anew each time for the current
// game.
void SettingsWindowController::ShowLogic(ui::Action onComplete) {
  for (const auto& [type, row] : _settingsViewItems) {
    row->Toggle().SetInteractable(type == AutoCheckMistakes
                                      ? GetToggleAutoCheckMistakesInteractable()
                                      : IsSettingsItemActive(type));
    // OnToggled compares with this later, to tell whether a limit of mistakes is new since the
    // window was shown.
    row->LumoToggleInitialValue = GetItemValue(type);
    // It has to be silent: a value forced by the level would otherwise go through OnToggled and
    // overwrite what the player has stored.
    row->Toggle().SetOnSilently(row->LumoToggleInitialValue);
  }
  _popover->Show(false);
  // On a tablet the game has a button for them beside the board.
  if (_themes)
    _themes->SetActive(!core::ScreenUtils::IsTablet() ||
                       core::SceneHelper::CurrentScene == core::ProjectScenes::Menu);
  // Stopped first, so that a scroll still under way can't carry the list off the position set
  // next.
  _scrollRect->StopMovement();
  _scrollRect->SetNormalizedPosition({0, 1});
  AbstractWindowViewController::ShowLogic(std::move(onComplete));
}

void SettingsWindowController::OnSubscribe() {
  BackBy([this] { OnBackButton(); }, _backButton);
  for (const auto& button : {_doneButton, _backgroundBackButton})
    if (button) button->Clicked.Add(WhileSubscribed(), [this] { OnDoneButton(); });
  // A row that the level locks gets no handler, so nothing it shows is stored. AutoCheckMistakes
  // does get one while only the limit locks it, because the limit still moves it from code.
  for (const auto& [type, row] : _settingsViewItems)
    if (IsSettingsItemActive(type))
      row->Toggle().Changed.Add(WhileSubscribed(),
                                [this, type](bool value) { OnToggled(type, value); });
  if (_themes) ThemeSelectorPopupController::ListenToChoices(*_themes, WhileSubscribed());
}

void SettingsWindowController::OnDoneButton() {
  SudokuAnalytics::SendOptionsDone();
  SudokuAnalytics::SendScreenAction(ScreenId(), "done");
  // Two steps at once, where the back button takes one. The callbacks of the model are optional
  // and run after the manager was told to go back.
  _manager->Back(2, ways::ToTheScreen());
  if (_settingsWindowModel.SendAnalyticsEvent) _settingsWindowModel.SendAnalyticsEvent(ScreenId());
  if (_settingsWindowModel.OnWindowClosed) _settingsWindowModel.OnWindowClosed();
}

void SettingsWindowController::OnBackButton() {
  SudokuAnalytics::SendOptionsBack();
  SudokuAnalytics::SendScreenAction(ScreenId(), "back");
  SudokuAnalytics::SendScreen(puzzle::WindowsId::OptionsWindow, ScreenId());
  _manager->Back(ways::Previous());
}

// Changes ----------------------------------------------------------------------------------------

// A limit of mistakes needs them to be checked, so one switch may move others. Each of them sounds
// and is reported as if the player had moved it.
void SettingsWindowController::OnToggled(Type type, bool value) {
  engine::Selectable::PlaySound("Button");
  // Stored before anything follows from it: GetToggleAutoCheckMistakesInteractable reads the
  // stored limit, and Set compares stored values.
  ApplySettings(type, value);
  switch (type) {
    case Sound:
      return Service<puzzle::UserProfileManager>().SetSound(value);
    case Vibration:
      return Service<puzzle::UserProfileManager>().SetVibration(value);
    // Turning the limit on turns the check on and locks it, and turns autocompletion on. Turning
    // it off turns both off and frees the check. The popover comes only if the limit was off when
    // the window was shown, so off and on again does not bring it.
    case MistakesLimit:
      ApplyAutoCheckSettings(value, !value);
      ApplyAutoCompleteSettings(value);
      if (const auto row = _settingsViewItems.find(type); row != _settingsViewItems.end())
        _popover->Show(value && !row->second->LumoToggleInitialValue);
      return;
    // Autocompletion follows the check both ways, while the check follows autocompletion only when
    // that is turned on.
    case AutoCheckMistakes:
      return ApplyAutoCompleteSettings(value);
    case Autocomplete:
      // While there is a limit, they are checked already.
      if (value && GetToggleAutoCheckMistakesInteractable()) ApplyAutoCheckSettings(true, true);
      return;
    default:
      return;
  }
}

void SettingsWindowController::ApplySettings(Type type, bool value) {
  Service<GlobalSettings>().SetValue(type, value);
  SudokuAnalytics::SendToggleChanged(SudokuAnalytics::ToggleName(type), value);
}

// The lock needs a row, the value doesn't: a hidden check is still stored through Set.
void SettingsWindowController::ApplyAutoCheckSettings(bool value, bool isInteractable) {
  if (const auto row = _settingsViewItems.find(AutoCheckMistakes); row != _settingsViewItems.end())
    row->second->Toggle().SetInteractable(isInteractable);
  Set(AutoCheckMistakes, value);
}

void SettingsWindowController::ApplyAutoCompleteSettings(bool value) {
  if (puzzle::AutocompleteManager::IsEnabled()) Set(Autocomplete, value);
}

// A switch that the configuration hides has no row, and follows all the same.
void SettingsWindowController::Set(Type type, bool value) {
  // With a row, its Changed event leads to OnToggled. Without one, OnToggled is called directly,
  // but only for a new value. That ends the circle of two hidden settings: Autocomplete turns the
  // check on, the check asks for Autocomplete, and that is stored as on already.
  if (const auto row = _settingsViewItems.find(type); row != _settingsViewItems.end())
    row->second->Toggle().SetOn(value);
  else if (Service<GlobalSettings>().GetValue(type) != value)
    OnToggled(type, value);
}

}  // namespace menus

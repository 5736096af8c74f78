// What the player can set, and what comes of it in the level behind.
#include <gtest/gtest.h>

#include "app/test_game.h"
#include "core/storage/data_provider.h"
#include "engine/device/http_client.h"
#include "engine/device/stand_in_program.h"
#include "engine/testing/node_report.h"
#include "menus/contract/options_window.h"
#include "menus/settings/about_window_controller.h"
#include "menus/settings/screen_brightness.h"
#include "menus/settings/settings_window_controller.h"
#include "menus/settings/theme_selector_popup_controller.h"
#include "services/bridge/recorded_plugin.h"
#include "services/device/external_utils.h"
#include "services/device/screen_auto_lock_adapter.h"
#include "services/session/lumo_app_controller.h"
#include "services/support/lumo_zendesk.h"
#include "ui/sound/playback_controller.h"

namespace app {
namespace {

using core::Service;
using puzzle::GameType;
using puzzle::GlobalSettings;
using puzzle::SettingsItemType;
using enum puzzle::SettingsItemType;
using ui::ThemeState;

// Plays a real game through text commands and checks what comes of a setting in up to three
// places: the stored value, the reported events and the level behind. A game has to be started
// with Open or Start before a window is opened, since the nodes are looked up in its world. The
// settings window is reached by way of the options window, so leaving it by keys takes two steps.
// Reading the events also takes them away, so a check sees what happened since the previous
// reading, and a reading left out would spill into the next check.
class SettingsTest : public testing::Test, protected TestGame {
 protected:
  // The tests name cells and digits of this one level, so starting another level here would break
  // their expectations about the board.
  void Open(const std::string& device = "tablet") {
    Start(device, {"--level", "killer:easy:1"});
    Do({"wait 1"});
  }

  // The callbacks count the closings and collect where they came from, each name followed by a
  // space. They capture the fixture itself, so it has to outlive the window.
  void OpenOptions(GameType type = GameType::Default) {
    Service<menus::IOptionsWindow>().Open(
        {.GameType = type,
         .OnWindowClosed = [this] { ++_closed; },
         .From = "st_game",
         .SendAnalyticsEvent = [this](auto& from) { _closedFrom += from + " "; }});
    Do({"wait 0.5"});
  }
  void OpenSettings(GameType type = GameType::Default) {
    OpenOptions(type);
    Do({"tap OptionsWindowController/_settingsButton", "wait 0.5"});
    // Drops what opening the two windows reported, so that the next reading holds the test's own
    // actions alone.
    Events();
  }
  // One Escape for the settings and one for the options they were opened from.
  void GoBack() { Do({"key Escape", "wait 0.5", "key Escape", "wait 0.5"}); }

  // Finds a row by the enum name of its type, which is also the name of its node. Nothing is
  // checked for null on the way, so the settings window has to be open and must have that row.
  menus::SettingsViewItem& Row(SettingsItemType type) {
    return *App()
                .World()
                .FindAny<menus::SettingsWindowController>()
                ->Owner()
                .Find(engine::EnumName(type))
                ->Get<menus::SettingsViewItem>();
  }
  // Scrolls to it, and taps it.
  void Switch(SettingsItemType type) {
    const engine::Node& list = *Node("SettingsWindowController/_scrollRect").Find("_content");
    // The parent of the content stays in place while the content scrolls, so its centre is what
    // the row has to be brought to.
    const float middle = list.Parent()->WorldBounds().Center().Y;
    const float place = Row(type).Owner().WorldBounds().Center().Y;
    // The distance to the middle is divided by -48 to get the turns of the wheel: with the middle
    // at 400 and the row at 304 that is 96 / -48 = -2. The list gets a second to come to rest
    // before the tap, which would otherwise aim at a moving row.
    Do({"wheel SettingsWindowController/_scrollRect " + std::to_string((middle - place) / -48),
        "wait 1", "tap " + engine::EnumName(type) + "/_switch", "wait 0.3"});
  }

  // The names of what was reported since the last question, and its values where they matter.
  static std::string Events(std::string_view onlyWith = "") {
    std::string names;
    // Events without the wanted text are taken from the plugin too, and are lost to later
    // readings. The default empty text is found in any string, so it lets everything through.
    for (const std::string& event : services::AnalyticsPlugin::TakeEvents())
      if (event.find(onlyWith) != event.npos)
        names += event.substr(10, event.find('"', 10) - 10) + " ";
    return names;
  }
  static bool Value(SettingsItemType type) { return Service<GlobalSettings>().GetValue(type); }
  static ThemeState Theme() { return Service<ui::IThemeManager>().CurrentTheme(); }

  int _closed = 0;
  std::string _closedFrom;
};

// Every switch -----------------------------------------------------------------------------------

class SwitchesTest : public SettingsTest, public testing::WithParamInterface<const char*> {
 protected:
  // The first coordinate is the column and the second the row, both from 0.
  board::Cell& At(int x, int y) { return *Node(Cell(x, y)).GetInChildren<board::Cell>(); }
  // The digit goes to the selected cell, hence the tap before the key.
  void Put(int x, int y, int digit) { Do({"tap " + Cell(x, y), "key " + std::to_string(digit)}); }

  // Whether the level does now what a switch says.
  bool IsAtWork(SettingsItemType type) {
    // Several cases play in the level to find out, so no window may be in the way, and they count
    // on the digits that the test below puts on the board. Cases that change a cell for the check
    // mostly undo it, because the test asks about the same switch twice.
    switch (type) {
      case HighlightAreas:
        Do({"tap " + Cell(0, 0)});
        // Cell (8, 0) is at the far end of the row of the selected cell (0, 0).
        return At(8, 0).Modifier() == board::CellModifier::NearSelected;
      case HighlightIdenticalNumbers:
        Do({"tap " + Cell(0, 0)});
        // The selected cell holds the 1 that the test entered, and (3, 2) has to be marked as its
        // equal.
        return At(3, 2).Modifier() == board::CellModifier::SameNumber;
      case HighlightDuplicates:
        Do({"tap " + Cell(8, 1)});
        // Looks at the other 4 in the column of the wrong one at (8, 1), so it tells a shown
        // conflict from a checked mistake.
        return At(8, 4).Modifier() == board::CellModifier::Error;
      case MistakesLimit:
        return IsSeen("_mistakes");
      case AutoCheckMistakes:
        // Asks for the state of the wrong digit itself, where the case of the duplicates asks for
        // the marking of another cell.
        return At(8, 1).State() == puzzle::CellState::Error;
      case Timer:
        return IsSeen("_timer");
      case Score:
        return IsSeen("_score");
      case Sound:
        return !ui::PlaybackController::Get().SoundMute();
      case ScreenAutoLock:
        return Service<services::IScreenAutoLockStateProvider>().IsAutoLockEnabled();
      case AutoRemoveNotes: {
        // Writes the answer of (5, 1) as a note into its neighbour (4, 1), then enters that digit
        // at (5, 1) for real. Both are in row 1, so the entry should wipe the note.
        Do({"tap _editsToggle"});
        Put(4, 1, Answer(5, 1));
        Do({"tap _editsToggle"});
        Put(5, 1, Answer(5, 1));
        // Cells are counted row by row, nine to a row: column 4 of row 1 is 9 + 4 = 13. No bits
        // means that no note is left.
        const bool isGone = Model().GetEditsBits(9 + 4) == 0;
        // Takes back the digit and then the note, so that the second check begins with the same
        // board.
        Do({"tap _undoButton", "tap _undoButton"});
        return isGone;
      }
      case NumberFirstInput:
        // Holding the button picks the digit first, and the tap on a cell then enters it. With the
        // switch off, that tap merely selects the cell.
        Do({"hold NumberButton#2 1.2", "tap " + Cell(1, 0)});
        return Play("text " + Cell(1, 0)) == "2";
      case DisableUsedNumbers: {
        Do({"tap " + Cell(6, 1)});
        // The tap may well have no effect here, so its answer is ignored and the text of the cell
        // decides.
        Play("tap NumberButton#4");
        const bool isEntered = Play("text " + Cell(6, 1)) == "4";
        // Without this the board would keep a tenth 4 after the check.
        if (isEntered) Do({"tap _undoButton"});
        return !isEntered;
      }
      default:
        // A type without a case fails by name, since a plain false would pass wherever a switch is
        // expected to be off.
        ADD_FAILURE() << engine::EnumName(type) << " has no test";
        return false;
    }
  }
};
INSTANTIATE_TEST_SUITE_P(Devices, SwitchesTest, EveryDevice, DeviceName);

// Checks the switches while they are on, turns them off one after the other, and checks them again
// in the same level. Fast input goes the other way, from off to on.
TEST_P(SwitchesTest, EachIsAtWorkInTheLevelStoredAndReported) {
  // Fast input has a switch of its own, on the board, and takes the place of this one.
  SetGroups(R"("ab_onbrd_new":"","ab_numfirst_new":"")");
  Open(GetParam());
  // The checks rely on these three digits: the 1 is what the identical numbers are compared with,
  // and the two 4s bring that digit to nine, so that its button counts as used up.
  Put(0, 0, 1);
  Put(3, 0, 4);
  Put(8, 1, 4);  // a wrong one: its column has it already, and now there are nine
  // In the order of the window. The limit takes the check along.
  const std::vector<std::pair<SettingsItemType, std::string>> switches{
      {HighlightAreas, "opt_highlightAreas_off "},
      {HighlightIdenticalNumbers, "opt_highlightIdenticalNumbers_off "},
      {HighlightDuplicates, "opt_showConflicts_off "},
      {MistakesLimit, "opt_gameover_off opt_autoCheck_off opt_autocomplete_off "},
      {Timer, "opt_timer_off "},
      {Score, "opt_score_off "},
      {Sound, "opt_sounds_off "},
      {ScreenAutoLock, "opt_screenAutoLock_off "},
      {AutoRemoveNotes, "opt_removeNotes_off "},
      {DisableUsedNumbers, "opt_used_numbers_off "}};
  for (const auto& [type, event] : switches) EXPECT_TRUE(IsAtWork(type)) << engine::EnumName(type);
  // Stands apart from the list because the limit turns it off as well, and a tap of its own would
  // turn it on again.
  EXPECT_TRUE(IsAtWork(AutoCheckMistakes));
  EXPECT_FALSE(IsAtWork(NumberFirstInput));

  OpenSettings();
  for (const auto& [type, event] : switches) {
    Switch(type);
    // One tap can report several names: the limit gives three, its own and those of the two
    // settings it takes along.
    EXPECT_EQ(Events(), event);
    EXPECT_FALSE(Value(type)) << engine::EnumName(type);
  }
  // The checks tap cells and buttons of the level, so the windows have to go first.
  GoBack();
  EXPECT_FALSE(IsAtWork(AutoCheckMistakes));
  for (const auto& [type, event] : switches) EXPECT_FALSE(IsAtWork(type)) << engine::EnumName(type);

  OpenSettings();
  Switch(NumberFirstInput);
  EXPECT_EQ(Events(), "opt_number_first_on ");
  GoBack();
  EXPECT_TRUE(IsAtWork(NumberFirstInput));
}

TEST_F(SettingsTest, TheBoardOfATabletStaysInSightAndShowsEachChangeAtOnce) {
  Open();
  Do({"tap " + Cell(0, 0)});
  // Cell (4, 0) is in the row of the selected (0, 0), so it is marked as long as areas are
  // highlighted.
  const auto inLine = [&] {
    return Node(Cell(4, 0)).GetInChildren<board::Cell>()->Modifier() ==
           board::CellModifier::NearSelected;
  };
  OpenSettings();
  EXPECT_TRUE(inLine());
  Switch(HighlightAreas);
  EXPECT_FALSE(inLine());
  Switch(HighlightAreas);
  EXPECT_TRUE(inLine());
}

TEST_F(SettingsTest, AHiddenSwitchFollowsTheOthersAllTheSame) {
  Open();
  // Has to be set before the window is opened, so that the row is already hidden when it appears.
  Service<GlobalSettings>().SetHideInSettingsPanelValue(AutoCheckMistakes, true);
  OpenSettings();
  EXPECT_FALSE(IsSeen(engine::EnumName(AutoCheckMistakes)));
  Switch(MistakesLimit);
  EXPECT_FALSE(Value(AutoCheckMistakes));
  Switch(MistakesLimit);
  EXPECT_TRUE(Value(AutoCheckMistakes));
  EXPECT_TRUE(Value(Autocomplete));
  // The events were not read between the two taps, so the answer holds three names for off and
  // then three for on.
  EXPECT_EQ(Events(),
            "opt_gameover_off opt_autoCheck_off opt_autocomplete_off "
            "opt_gameover_on opt_autoCheck_on opt_autocomplete_on ");
  EXPECT_FALSE(IsSeen("_popover")) << "it was on when the player came";

  // Now the window is closed with the limit off and opened again, so turning it on differs from
  // what the player came with. Above, the second tap merely went back to that value.
  Switch(MistakesLimit);
  GoBack();
  OpenSettings();
  Switch(MistakesLimit);
  EXPECT_TRUE(IsSeen("_popover")) << "the present level goes on without";
  Do({"tap _bubble"});
  EXPECT_FALSE(IsSeen("_popover"));
}

TEST_F(SettingsTest, WhatALevelRulesItselfIsShownAndNeverStored) {
  Open();
  // Stored as off, so that a level which shows them as on must have that from its own rules and
  // not from the store.
  for (const SettingsItemType type : {MistakesLimit, AutoCheckMistakes})
    Service<GlobalSettings>().SetValue(type, false);
  struct Case {
    GameType Type;
    std::string On, Fixed;
  };
  using enum GameType;
  // Gives the names of the rows that pass the test, in the fixed order below and with a space
  // after each. The expected texts need the same order and the space at their end.
  const auto list = [&](auto is) {
    std::string names;
    for (const SettingsItemType type :
         {HighlightAreas, MistakesLimit, AutoCheckMistakes, Timer, Score, Sound, ScreenAutoLock})
      if (is(Row(type).Toggle())) names += engine::EnumName(type) + " ";
    return names;
  };
  for (const Case& level :
       {Case{Default, "HighlightAreas Timer Score Sound ScreenAutoLock ", ""},
        Case{DailyChallenge, "HighlightAreas Timer Sound ScreenAutoLock ", "Score "},
        Case{LiveOps, "HighlightAreas MistakesLimit AutoCheckMistakes Timer Sound ScreenAutoLock ",
             "MistakesLimit AutoCheckMistakes Score "},
        Case{MathPuzzle, "Sound ScreenAutoLock ",
             "HighlightAreas MistakesLimit AutoCheckMistakes Timer Score "}}) {
    OpenSettings(level.Type);
    EXPECT_EQ(list([](const ui::LumoToggle& toggle) { return toggle.IsOn(); }), level.On);
    EXPECT_EQ(list([](const ui::LumoToggle& toggle) { return !toggle.IsInteractable(); }),
              level.Fixed);
    // The window has to be opened anew for the next kind of level, which is handed over on
    // opening.
    GoBack();
  }
  // The live event showed the limit as on, and the maths puzzle showed timer and score as off, yet
  // the stored values are those from before.
  EXPECT_FALSE(Value(MistakesLimit));
  EXPECT_TRUE(Value(Timer));
  EXPECT_TRUE(Value(Score));
}

TEST_F(SettingsTest, ScrollingOverASwitchDoesNotTurnIt) {
  Open();
  OpenSettings();
  const engine::Ref content = Node("SettingsWindowController/_scrollRect").Find("_content");
  const float place = content->Position().Y;
  // Both gestures begin on a switch: a drag by 90 and two turns of the wheel.
  Do({"drag HighlightDuplicates/_switch 0 90 0.3", "wait 1", "wheel MistakesLimit/_switch -2",
      "wait 1"});
  // The limit of 60 is well below the 90 of the drag, so the exact distance does not matter, only
  // that the list moved.
  EXPECT_GT(content->Position().Y, place + 60);
  EXPECT_EQ(Events(), "");
}

TEST_F(SettingsTest, EveryWayOutTellsWhoeverOpenedThem) {
  Open();
  for (const char* window :
       {"OptionsWindowController", "SettingsWindowController", "AboutWindowController"}) {
    // The second name is no node: it stands for a tap beside the panel, and its second letter
    // tells the two apart below.
    for (const char* button : {"_doneButton", "_back"}) {
      OpenOptions();
      // The first letter of the window decides how to get there. Options are open already and need
      // no further tap.
      if (window[0] == 'S') Do({"tap OptionsWindowController/_settingsButton", "wait 0.5"});
      if (window[0] == 'A') Do({"tap _aboutGameButton", "wait 0.5"});
      // Beside the panel.
      Do({button[1] == 'b' ? "tap 20 20" : std::string("tap ") + window + "/" + button,
          "wait 0.5"});
      EXPECT_FALSE(IsSeen("HangingPanel")) << window << button;
      EXPECT_EQ(Play("tap " + Cell(0, 0)), "ok") << "the level takes input again";
    }
  }
  // Three windows with two ways out each make six closings, so a callback that ran twice for
  // nested windows would show here.
  EXPECT_EQ(_closed, 6);
  EXPECT_EQ(_closedFrom, "options options settings settings about about ");
}

TEST_F(SettingsTest, OptionsHangFromTheirButtonHoweverWideTheWindowIs) {
  Open();
  for (const char* size : {"1024 768", "1920 1080", "2560 1080"}) {
    // The size changes while the options are closed, so their place is worked out afresh for each
    // width.
    Do({std::string("resize ") + size, "wait 0.2"});
    OpenOptions();
    const engine::Rect panel = Node("OptionsWindowController/_panel").WorldBounds();
    const float button = Node("_settingButton").WorldBounds().Center().X;
    // The button has to lie within the width of the panel, at least 20 away from either side.
    EXPECT_GT(button, panel.X + 20) << size;
    EXPECT_LT(button, panel.Right() - 20) << size;
    Do({"key Escape", "wait 0.5"});
  }
}

// A full window over them, such as a tutorial, goes back with a transition of its own.
TEST_F(SettingsTest, OptionsComeBackFromAnyWindow) {
  Open();
  OpenOptions();
  auto& windows = Service<ui::IWindowsManager>();
  // The first round goes back with an empty transition and the second passes none.
  for (const bool isAnimated : {false, true}) {
    windows.Open<menus::AboutWindowController>(menus::OptionsWindowModel());
    Do({"wait 0.6"});
    EXPECT_FALSE(IsSeen("OptionsWindowController"));
    windows.Back(isAnimated ? nullptr : std::make_shared<ui::EmptyTransition>());
    Do({"wait 0.6"});
    // A transition that was cut short would leave the panel faded or out of place, so both its
    // alpha and its distance from the button are checked.
    EXPECT_EQ(Node("OptionsWindowController/_panel").Get<engine::CanvasGroup>()->Alpha(), 1);
    EXPECT_NEAR(Node("OptionsWindowController/_panel").WorldBounds().Top(),
                Node("_settingButton").WorldBounds().Y, 11);
    EXPECT_TRUE(IsSeen("_settingButton")) << "the game is still behind";
  }
  // The options still have to take input after both rounds.
  Do({"tap _aboutGameButton"});
}

// Pages ------------------------------------------------------------------------------------------

TEST_F(SettingsTest, RowsLeadOnlyToSafePagesThatThereAre) {
  // The rules and the terms come by https, the site and the support by plain http. The address of
  // the rules also holds characters that mean something to a shell, and they must arrive
  // unchanged.
  SetOnline(
      R"("addresses":{"rules":"https://example.org/?a=1&b='$(id)'","site":"http://example.org",
                  "support":"http://example.org","terms":"https://example.org/terms"})");
  // Stands in for the program that opens pages and keeps its arguments, so it has to exist before
  // the first row is tapped.
  const engine::StandInProgram browser("xdg-open");
  Start("phone");
  OpenOptions();
  Do({"tap _helpButton", "wait 0.5"});
  EXPECT_TRUE(IsSeen("HelpWindow")) << "the game has a page of its own";
  Do({"key Escape", "wait 0.5"});
  EXPECT_FALSE(IsSeen("_newMessageButton"));
  EXPECT_FALSE(IsSeen("_mathPuzzleButton"));
  EXPECT_FALSE(IsSeen("_privacyRightsButton"));
  Events();
  Do({"tap _rulesButton", "tap _rulesButton", "wait 0.5"});
  EXPECT_EQ(Events(), "g_rules_display ") << "a double tap is one";
  // A single pair of brackets means one start with one argument: the quotes and the $(id) went
  // through as plain text.
  EXPECT_EQ(browser.Arguments(), "[https://example.org/?a=1&b='$(id)']");

  Do({"tap _aboutGameButton", "wait 0.5"});
  EXPECT_TRUE(IsSeen("_termsButton"));
  EXPECT_FALSE(IsSeen("_visitOrvaneButton")) << "anybody could change that page on its way";
  EXPECT_FALSE(IsSeen("_makerCard"));
  EXPECT_FALSE(IsSeen("_licensesButton"));
  EXPECT_TRUE(IsSeen("_licensesTitle"));
}

TEST_F(SettingsTest, PrivacyStandsWhereTheRegionWantsIt) {
  SetOnline(R"("addresses":{"privacy_rights":"https://example.org/1",
                  "privacy_preferences":"https://example.org/2"})");
  Start("phone");
  OpenOptions();
  for (const bool isEu : {false, true}) {
    services::RecordedPlugin::Put(services::AndroidModule::Consent).Answers["IsEuRegion"] = isEu;
    // Losing and regaining the focus makes the open window take up the changed answer about the
    // region.
    Do({"focus out", "focus in", "wait 0.1"});
    EXPECT_EQ(IsSeen("_privacyRightsButton"), isEu);
    EXPECT_EQ(IsSeen("_privacyPreferencesButton"), isEu);
    Do({"tap _aboutGameButton", "wait 0.5"});
    EXPECT_EQ(IsSeen("_privacySettingsButton"), !isEu);
    Do({"key Escape", "wait 0.5"});
  }
}

TEST_F(SettingsTest, AnswersOfSupportAreCountedAndStayReachable) {
  SetOnline(R"("addresses":{"support":"https://example.org/help"})");
  Start("tablet");
  OpenOptions();
  auto& support = Service<services::LumoZendesk>();
  EXPECT_FALSE(IsSeen("_newMessageButton"));
  // The counts run in this order for a reason: the row appears with the first answer, and has to
  // remain when the count is back at 0. Of the three, 3 alone is read as a number; at 12 the
  // counter is seen but adds no number to the text.
  for (const auto& [count, badge] :
       {std::pair{3, "My messages | 3"}, {12, "My messages"}, {0, "My messages"}}) {
    support.UpdateMessagesCount.Raise(count);
    EXPECT_EQ(Play("text _newMessageButton"), badge);
    EXPECT_EQ(IsSeen("_newMessageButton/_counter"), count > 0);
  }
}

TEST_F(SettingsTest, TheSmallGameEndsOnceHoweverOftenItWasOpened) {
  SetOnline(R"("addresses":{"mini_game":"https://example.org/game"})",
            R"("ab_onbrd_new":"","ab_math_new":"")");
  Start("phone");
  auto plugin = std::make_unique<services::RecordedPlugin>();
  // The plugin is handed over on the next line, but moving the pointer leaves the object where it
  // is, so this reference stays good while the plugin is registered.
  const auto& calls = plugin->Calls;
  services::LumoNativeAndroid::Add("com.orvane.minigames.MiniGamesPlugin", std::move(plugin));
  OpenOptions();
  engine::SetNetworkReachable(true);
  // Opening it twice would show a listener that was added twice, since its events would then be
  // reported double.
  for (int i = 0; i < 2; ++i) Do({"tap _mathPuzzleButton", "wait 0.5"});
  EXPECT_EQ(calls.size(), 2u);
  Events();

  auto& game = Service<services::IExternalUtils>().MiniGameCallbackAndroid;
  const auto tell = [&](const std::string& data) {
    game.Raise("", data);
    return Events();
  };
  // Data that is empty, null or cut off is reported as an exception, and so is a state with a
  // capital letter: the names of the states are compared exactly.
  EXPECT_EQ(tell(""), "game_handled_exception ");
  EXPECT_EQ(tell("null"), "game_handled_exception ");
  EXPECT_EQ(tell("{"), "game_handled_exception ");
  EXPECT_EQ(tell(R"({"State":"Completed"})"), "game_handled_exception ");
  EXPECT_EQ(tell(R"({"State":"started"})"), "more_screen_crossword_start ");
  EXPECT_EQ(tell(R"({"State":"continued"})"), "");
  EXPECT_EQ(tell(R"({"State":"completed","Mistakes":2,"Time_1s":90})"),
            "more_screen_crossword_finish ");
  EXPECT_EQ(tell(R"({"State":"completed"})"), "") << "nobody listens any more";

  engine::SetNetworkReachable(false);
  Do({"tap _mathPuzzleButton", "wait 1"});
  // Without a network the tap does not reach the plugin, so the count stays at two.
  EXPECT_EQ(calls.size(), 2u);
  Do({"tap _button1", "wait 0.5", "tap _mathPuzzleButton"});
  // The forced answer is global and would otherwise last into the tests that follow.
  engine::SetNetworkReachable(std::nullopt);
}

// Themes -----------------------------------------------------------------------------------------

class ThemesTest : public SettingsTest {
 protected:
  // Opens the panel, taps themes by their number, and closes it.
  std::string Choose(std::initializer_list<int> themes) {
    Do({"tap _themeSelectorButton", "wait 0.5"});
    for (const int theme : themes) Do({"tap ToggleView#" + std::to_string(theme), "wait 0.3"});
    Do({"tap 20 20", "wait 0.5"});
    EXPECT_FALSE(IsSeen("_themeSelectorPopup"));
    // Other events of the panel are taken as well, but left out of the answer.
    return Events("theme_");
  }
};

TEST_F(ThemesTest, ATapChangesTheGameAndClosingReportsIt) {
  Open();
  auto& data = Service<core::IDataProvider>();
  const auto key = menus::ThemeSelectorPopupController::DataProviderKey;
  // Ends on the theme it began with, so there are two previews but no change, and no time is
  // stored.
  EXPECT_EQ(Choose({2, 1}), "theme_popup_opened theme_preview theme_preview theme_popup_closed ");
  EXPECT_FALSE(data.HasKey(key)) << "it is as it was";

  EXPECT_EQ(Choose({3}), "theme_popup_opened theme_preview theme_popup_closed theme_changed ");
  EXPECT_EQ(Theme(), ThemeState::Black);
  Do({"wait 100", "tap _themeSelectorButton", "wait 0.5", "tap ToggleView#4", "key Escape"});
  EXPECT_FALSE(IsSeen("_resumeButton")) << "the key was for the panel";
  const std::string events = Play("events");
  // The text ends in the middle of the number on purpose: the 100 seconds of waiting, plus a few
  // for the panel, match as anything from 100 to 109.
  EXPECT_NE(events.find(R"("new_color":"color","old_color":"black","usage_time":10)"), events.npos)
      << events;

  // Nobody has opened it: closing says nothing, and forgets nothing.
  const auto changed = data.GetValue<engine::DateTime>(key);
  // Lets the clock move on, so that a time stored anew would differ from the one read above.
  Do({"wait 10"});
  Service<ui::IThemeManager>().SetTheme(ThemeState::White);
  App().World().FindAny<menus::IThemeSelectorPopup>()->Close();
  EXPECT_EQ(Events("theme_"), "");
  EXPECT_EQ(data.GetValue<engine::DateTime>(key), changed);
}

TEST_F(ThemesTest, TheGameCanBeDarkWhenTheDesktopIs) {
  const engine::StandInProgram desktop("gdbus", "(<<uint32 1>>,)");
  // Has to be in place before the game starts, and is removed at the end because the environment
  // belongs to the whole process.
  setenv("DBUS_SESSION_BUS_ADDRESS", "none", 1);
  Open();
  Do({"tap _themeSelectorButton"});
  // The answer comes from another program, which takes real time and not that of the game: up to
  // 100 times 0.05, or 5 seconds.
  for (int wait = 0; wait < 100 && !IsSeen("_syncThemeSwitch"); ++wait) Play("real 0.05");
  Do({"wait 0.5", "tap _syncThemeSwitch", "wait 0.5"});
  EXPECT_EQ(Theme(), ThemeState::Black);
  // Whoever chooses one himself wants that.
  Do({"tap ToggleView#2", "wait 0.5"});
  EXPECT_EQ(Theme(), ThemeState::Sepia);
  EXPECT_FALSE(Node("_syncThemeSwitch").Get<ui::LumoToggle>()->IsOn());
  EXPECT_FALSE(Service<ui::IThemeManager>().SyncThemeSwitchValue());
  unsetenv("DBUS_SESSION_BUS_ADDRESS");
}

TEST_F(ThemesTest, TheGameCanBeMadeDarker) {
  Open();
  // Drags far enough to reach the end of the slider, where the value is 0 but for rounding.
  Do({"tap _themeSelectorButton", "wait 0.5", "drag _sliderHandle -300 0 0.3"});
  EXPECT_NEAR(menus::ScreenBrightness::Value(), 0, 0.01);
  // The way back ends at exactly 1, which also leaves the screen at full brightness.
  Do({"drag _sliderHandle 300 0 0.3", "tap 20 20"});
  EXPECT_EQ(menus::ScreenBrightness::Value(), 1);
}

}  // namespace
}  // namespace app

// Help, what support gets, and what the player is told and may decide of his data.
#include "app/test_game.h"
#include "daily_challenge/progress/daily_challenge_data_controller.h"
#include "daily_challenge/progress/i_daily_challenge_controller.h"
#include "engine/device/preferences.h"
#include "engine/device/test_server.h"
#include "engine/testing/node_report.h"
#include "engine/ui/input/input.h"
#include "menus/support/privacy_notification_manager.h"
#include "menus/support/support_upload.h"
#include "services/support/lumo_zendesk.h"
#include "ui/windows/client_windows.h"

namespace app {
namespace {

using core::Service;

struct SupportTest : testing::Test, TestGame {};

// Help -------------------------------------------------------------------------------------------

TEST_F(SupportTest, HelpFindsQuestionsByWordsOfTheirAnswers) {
  Start("tablet");
  Do({"until _settingsButton", "wait 1", "tap _settingsButton", "wait 0.5", "tap _helpButton",
      "wait 0.5"});
  // Types the words, notes the first card or "nothing", and takes the words back with one
  // Backspace for each char, so that the next search starts from an empty field. That count is
  // right for plain ASCII words only.
  const auto find = [this](const std::string& words) {
    engine::Input::Get().Type(words);
    Play("wait 0.1");
    std::string found = IsSeen("_nothing") ? "nothing" : Play("text _card");
    for (std::size_t i = 0; i < words.size(); ++i) Play("key Backspace");
    return found;
  };
  // Case does not matter and the beginning of a word is enough. "sett" is not in the question
  // itself, so it was found in the answer.
  EXPECT_EQ(find("GREY sett"), "Why is a number grey?");
  // Every word has to be found: "grey" alone would have led to the question above.
  EXPECT_EQ(find("grey zebra"), "nothing");
  EXPECT_EQ(find("tournament"), "nothing") << "there are none";
  // The first tap unfolds the answer, which names the player's folder; the second folds it up
  // again, and only the question is left.
  Do({"tap _savesQuestion"});
  EXPECT_NE(Play("text _savesQuestion").find(engine::Folders::Get().Player.string()),
            std::string::npos);
  Do({"tap _savesQuestion"});
  EXPECT_EQ(Play("text _savesQuestion"), "Where are my games kept?");
}

TEST_F(SupportTest, HelpComesOverAnyScreen) {
  Start("tablet");
  Do({"until _settingsButton", "wait 1"});
  // Opens a question and presses Escape once, which has to close the whole help and not just the
  // answer.
  const auto ask = [this] {
    Service<services::LumoZendesk>().ShowHelpCenter();
    Do({"wait 0.5", "tap HelpQuestion#1", "key Escape", "wait 0.5"});
    EXPECT_FALSE(IsSeen("HelpWindow"));
  };
  ask();
  Do({"tap TabBarButton#2", "wait 1", "key Escape", "wait 1"});  // the calendar, and its tutorial
  ask();
}

TEST_F(SupportTest, MessagesCountUntilTheyAreRead) {
  SetOnline(R"("messages":["It is mended.","Thank you!"])");
  Start("tablet");
  Do({"until _settingsButton", "wait 1"});
  // The two messages set above are counted on the button until they are opened.
  EXPECT_EQ(Play("text _settingsButton"), "2");
  Do({"tap _settingsButton", "wait 0.5", "tap _newMessageButton", "wait 0.5"});
  EXPECT_EQ(Play("text _messages"), "It is mended. | Thank you!");
  Do({"key Escape", "wait 0.5"});
  EXPECT_EQ(Play("text _newMessageButton"), "My messages");
  EXPECT_FALSE(IsSeen("MainMenuWindowView/_settingsButton/_counter"));
  // Saved so that the next start knows the messages as read.
  engine::Preferences::Get().Save();

  Start("tablet", {"--level", "killer:easy:1"});
  Do({"until _settingButton"});
  EXPECT_FALSE(IsSeen("ZendeskHelper/_counter"));
  // The counter in a level follows the signal at once: no wait stands between raising it and
  // reading the 3.
  Service<services::LumoZendesk>().UpdateMessagesCount.Raise(3);
  EXPECT_EQ(Play("text ZendeskHelper"), "3");
}

// What the player decides ------------------------------------------------------------------------

std::set<std::string> FilesBelow(const std::filesystem::path& folder) {
  // Paths are relative to the folder, so they can be compared wherever it lies. Folders themselves
  // are left out, so an empty one that stays behind goes unnoticed.
  std::set<std::string> files;
  for (const auto& entry : std::filesystem::recursive_directory_iterator(folder))
    if (!entry.is_directory()) files.insert(entry.path().lexically_relative(folder));
  return files;
}

TEST_F(SupportTest, NothingStaysOfAPlayerWhoWantsItSo) {
  Start("phone");
  const auto day = engine::DateTime::FromParts(2025, 12, 31);
  // Looks the service up at each call, because the game is started again in between and a kept
  // reference would point to the old one.
  const auto progress = [&] {
    return Service<daily_challenge::DailyChallengeDataController>().GetProgressForDay(day);
  };
  Play("until _startButton");
  Service<daily_challenge::IDailyChallengeController>().RequestLevelStart(
      day, daily_challenge::PlayClickSource::calendar);
  Do({"wait 1", "until cell_0_0", "wait 2"});
  Enter(0, 18);
  Do({"wait 5"});
  // A second trace besides the solved day: the theme, too, must be back at its beginning in the
  // end.
  Service<ui::IThemeManager>().SetTheme(ui::ThemeState::Black);
  engine::Preferences::Get().Save();
  Start("phone");
  Do({"until _settingsButton", "wait 1"});
  EXPECT_EQ(progress(), 1);
  const engine::Folders& folders = engine::Folders::Get();
  // One file is the player's own and has to survive; the others are of kinds that have to go with
  // the player's data.
  for (const char* file : {"notes of my own.txt", "crash.txt", "preferences.json.damaged",
                           "sudoku_backup.db", "save_st", "save_dc_2022_5_9"})
    engine::WriteWhole(folders.Persistent / file, "something");

  // The Escape answers the question whether to delete, and must count as a no.
  Do({"tap _settingsButton", "wait 0.5", "tap _aboutGameButton", "wait 0.5",
      "tap _privacySettingsButton", "wait 1", "tap _deleteButton", "wait 0.5", "key Escape",
      "wait 0.5"});
  // The six files written above would be enough to exceed 5, so nothing may have been cleared yet.
  EXPECT_GT(FilesBelow(folders.Player).size(), 5u) << "he thought better of it";
  Do({"tap _deleteButton", "wait 0.5", "tap _acceptButton", "wait 0.2"});
  // What stays is the player's own note and the file of online settings; saves, preferences and
  // the crash report are gone.
  EXPECT_EQ(FilesBelow(folders.Player),
            (std::set<std::string>{"data/notes of my own.txt", "data/online.json"}));
  EXPECT_EQ(Play("text _title"), "Everything is deleted");

  // The game goes on, as on its first day.
  Do({"key Return", "until _startButton", "wait 1"});
  // Read without a new start: the running services must have forgotten the day as well, not only
  // the files.
  EXPECT_EQ(progress(), 0);
  EXPECT_EQ(Service<ui::IThemeManager>().CurrentTheme(), ui::ThemeState::White);
  Do({"tap _startButton", "wait 1", "tap _easyRow", "wait 1"});
  EXPECT_TRUE(IsSeen("TutorialWindowControllerNew")) << "he may not know the rules";
}

TEST_F(SupportTest, ConsentIsAskedForOnceBeforeAnythingElse) {
  SetOnline(R"("switches":{"consent":"ask"})");
  Start("phone");
  // Escape must not get around the question; the accept button has to be there still.
  Do({"wait 3", "key Escape", "wait 1"});
  // Before the answer the services that store data don't exist, so there is no save manager to be
  // had.
  EXPECT_FALSE(core::ProjectContext::GetInstance<puzzle::ISaveManager>());
  Do({"tap _acceptButton", "until _startButton"});
  engine::Preferences::Get().Save();
  Start("phone");
  // Nothing is tapped this time. The switch still says "ask", so reaching the start button shows
  // that the answer was kept.
  Do({"until _startButton"});
}

TEST_F(SupportTest, ANoticeOnPrivacyComesInTwoForms) {
  Start("phone");
  for (const auto& [form, shown] : {std::pair{"toast", "PrivacyNotificationToastContent"},
                                    {"popup", "PrivacyNotificationPopupVc"}}) {
    SetOnline(R"("switches":{"consent":")" + std::string(form) + "\"}");
    // Clears the answer given to the form before, or the second form would never be due.
    engine::Preferences::Get().DeleteAll();
    engine::Preferences::Get().Save();
    // Two starts for each form: the notice is due at the first, and after it was accepted and
    // saved it must not return at the second.
    for (const bool isDue : {true, false}) {
      Start("phone");
      Do({"until _startButton", "wait 2"});
      EXPECT_EQ(IsSeen(shown), isDue) << form;
      if (isDue) Do({"tap _acceptButton", "wait 1"});
      engine::Preferences::Get().Save();
    }
  }
}

// Support ----------------------------------------------------------------------------------------

TEST_F(SupportTest, ALinkSendsTheSavedGamesToTheAddressOfTheSettingsOnceThePlayerAgrees) {
  Start("phone", {"--level", "killer:easy:1"});
  Play("tap " + Cell(0, 0));
  Play("key 1");
  // This cell stays selected and empty. Further down, typing a 2 shows by it whether the game
  // takes keys.
  Play("tap " + Cell(1, 0));
  Play("wait 0.5");
  auto& upload = *App().World().FindAny<menus::SupportUpload>();
  ui::IWindowsManager& windows = ui::ClientWindows::Get();
  // The game runs already, and is started again with a link.
  const auto isAsked = [&] {
    // The link names a target of its own, which must be ignored: the files arrive at the server
    // whose address was given to Initialize.
    App().ErrandCame.Raise("orvanecagegrid://dump?to=http://127.0.0.1:9/");
    Play("wait 0.5");
    return IsSeen("_button2");
  };
  EXPECT_FALSE(isAsked()) << "there is no address";
  engine::WriteWhole(engine::Folders::Get().Persistent / "live_ops_segment_settings.xml",
                     std::string_view("<map/>"));
  // Both are unencrypted addresses of another host. In the second the local machine stands only
  // before the @, as user name and password, so it must be refused like the first.
  for (const char* address : {"http://example.org/up", "http://127.0.0.1:x@example.org/up"}) {
    upload.Initialize(windows, address);
    EXPECT_FALSE(isAsked()) << "others could read it on its way to " << address;
  }

  // Plain HTTP is accepted here because the server runs on this same machine.
  engine::Server server;
  upload.Initialize(windows, server.Url("/up"));
  // Return is among the refusals: a key pressed by habit must not count as consent.
  for (const char* no : {"tap _button1", "key Escape", "key Return"}) {
    EXPECT_TRUE(isAsked());
    Play(no);
    Play("wait 0.5");
    EXPECT_FALSE(IsSeen("_button2")) << no;
    EXPECT_FALSE(upload.IsRunning()) << no;
  }
  EXPECT_TRUE(isAsked());
  // Asked for again while the question is still open. A single tap on yes must then be enough, so
  // the second link may not leave another question behind.
  EXPECT_TRUE(isAsked());
  Play("tap _button2");
  Play("wait 0.1");
  EXPECT_TRUE(IsSeen("_percent"));
  Play("wait 0.5");
  EXPECT_FALSE(IsSeen("_button2")) << "once is enough";
  Play("key 2");
  EXPECT_EQ(Play("text " + Cell(1, 0)), "") << "nobody plays meanwhile";
  std::set<std::string> names;
  // Takes three uploads, each on a connection of its own. The first is answered with success and
  // the others with an error, so the sending has to go on after a failure.
  for (int file = 0; file < 3; ++file) {
    engine::Connection connection = server.Accept();
    const std::string head = connection.ReadHead();
    const auto size = head.find("x-lumo-file-size: ");
    ASSERT_NE(size, head.npos) << head;
    // The name of the header with its colon and blank is 18 characters long; the number starts
    // behind it, and stoul stops at the end of the line.
    const std::string body = connection.Read(std::stoul(head.substr(size + 18)));
    // The search from 4 on skips the blank after "PUT", so the method and path remain, as in "PUT
    // /up/db.sqlite". The first six bytes of the body are added to tell that the content is the
    // right one.
    names.insert(head.substr(0, head.find(' ', 4)) + " " + body.substr(0, 6));
    connection.Write(file ? "HTTP/1.1 500 No\r\nContent-Length: 0\r\n\r\n"
                          : "HTTP/1.1 200 OK\r\nContent-Length: 0\r\n\r\n");
  }
  // Three different entries, so no file was sent twice, not even after an error.
  EXPECT_EQ(names.size(), 3u);
  EXPECT_TRUE(names.contains("PUT /up/db.sqlite SQLite"));
  EXPECT_TRUE(names.contains("PUT /up/live_ops_segment_settings.xml <map/>"));
  Play("real 0.3");
  Play("wait 1");
  EXPECT_FALSE(upload.IsRunning());
  EXPECT_FALSE(IsSeen("_percent")) << "also when something went wrong";
  // The same key on the same cell as before, which now works again.
  Play("key 2");
  EXPECT_EQ(Play("text " + Cell(1, 0)), "2");
}

// Decides that a toast is due, and writes down what it hears.
struct TestEPrivacy : services::IEPrivacy {
  services::EPrivacyState IsEPrivacyNeedToShow() const override {
    return services::EPrivacyState::Notification;
  }
  void SeeMoreClick() override { Heard += "more "; }
  void SkipClick() override { Heard += "skip "; }
  void AcceptClick() override { Heard += "accept "; }
  void Impression() override { Heard += "seen "; }
  std::string Heard;
};

TEST_F(SupportTest, TheNoticeIsAnsweredOnce) {
  Start("phone");
  Play("until _startButton");
  // Declared before the manager that is given it, and so destroyed after it.
  TestEPrivacy privacy;
  menus::PrivacyNotificationManager manager(privacy);
  auto& windows = Service<ui::IWindowsManager>();
  engine::Node& screen = *windows.GetTop()->GetView();
  // Shows the toast, answers it with the command and returns what was heard, from "seen" on. The
  // record is emptied first, so each call stands for itself.
  const auto after = [&](const std::string& command) {
    privacy.Heard.clear();
    EXPECT_EQ(
        manager.TryToShowPrivacyNotification(windows, screen, [&] { privacy.Heard += "closed "; }),
        menus::PrivacyNotice::Toast);
    Play("wait 0.5");
    // While the toast is up, a second request must not bring another.
    EXPECT_EQ(manager.TryToShowPrivacyNotification(windows, screen, {}),
              menus::PrivacyNotice::None);
    EXPECT_EQ(Play(command), "ok") << command;
    Play("wait 0.5");
    return privacy.Heard;
  };
  EXPECT_EQ(after("tap _acceptButton"), "seen accept closed ");
  EXPECT_EQ(after("tap _closeButton"), "seen skip closed ");
  // Pulling the toast down by 60 closes it like the close button, and counts as skipped.
  EXPECT_EQ(after("drag _background 0 60 0.1"), "seen skip closed ");
  // Mostly sideways, 90 against 20, so the toast stays and only its showing was heard.
  EXPECT_EQ(after("drag _background 90 20 0.1"), "seen ") << "not to a side";
  // Leaving the start screen takes away the toast that is still up. That counts as skipped, but
  // the callback for closing is not called: "closed" is missing.
  manager.StartScreenLeft();
  EXPECT_EQ(privacy.Heard, "seen skip ");
  EXPECT_FALSE(IsSeen("_acceptButton"));
}

}  // namespace
}  // namespace app

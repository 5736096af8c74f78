// What support gets, and the notice on privacy.
#include "app/test_game.h"
#include "engine/device/preferences.h"
#include "engine/device/test_server.h"
#include "engine/testing/node_report.h"
#include "menus/support/privacy_notification_manager.h"
#include "menus/support/support_upload.h"
#include "ui/windows/client_windows.h"

namespace app {
namespace {

class SupportTest : public testing::Test, protected TestGame {
 protected:
  bool IsSeen(const std::string& id) { return engine::FindShown(App().World(), id); }
};

TEST_F(SupportTest, ALinkSendsTheSavedGamesToTheAddressOfTheSettingsOnceThePlayerAgrees) {
  Start("phone", {"--level", "killer:easy:1"});
  Play("tap " + Cell(0, 0));
  Play("key 1");
  Play("tap " + Cell(1, 0));
  Play("wait 0.5");
  auto& upload = *App().World().FindAny<menus::SupportUpload>();
  ui::IWindowsManager& windows = ui::ClientWindows::Get();
  // The game runs already, and is started again with a link.
  const auto isAsked = [&] {
    App().ErrandCame.Raise("orvanecagegrid://dump?to=http://127.0.0.1:9/");
    Play("wait 0.5");
    return IsSeen("_button2");
  };
  EXPECT_FALSE(isAsked()) << "there is no address";
  for (const char* address : {"http://example.org/up", "http://127.0.0.1:x@example.org/up"}) {
    upload.Initialize(windows, address);
    EXPECT_FALSE(isAsked()) << "others could read it on its way to " << address;
  }

  engine::Server server;
  upload.Initialize(windows, server.Url("/up"));
  for (const char* no : {"tap _button1", "key Escape", "key Return"}) {
    EXPECT_TRUE(isAsked());
    Play(no);
    Play("wait 0.5");
    EXPECT_FALSE(IsSeen("_button2")) << no;
    EXPECT_FALSE(upload.IsRunning()) << no;
  }
  EXPECT_TRUE(isAsked());
  EXPECT_TRUE(isAsked());
  Play("tap _button2");
  Play("wait 0.1");
  EXPECT_TRUE(IsSeen("_percent"));
  Play("wait 0.5");
  EXPECT_FALSE(IsSeen("_button2")) << "once is enough";
  Play("key 2");
  EXPECT_EQ(Play("text " + Cell(1, 0)), "") << "nobody plays meanwhile";
  std::set<std::string> names;
  for (int file = 0; file < 2; ++file) {
    engine::Connection connection = server.Accept();
    const std::string head = connection.ReadHead();
    const auto size = head.find("x-lumo-file-size: ");
    ASSERT_NE(size, head.npos) << head;
    const std::string body = connection.Read(std::stoul(head.substr(size + 18)));
    names.insert(head.substr(0, head.find(' ', 4)) + " " + body.substr(0, 6));
    connection.Write(file ? "HTTP/1.1 500 No\r\nContent-Length: 0\r\n\r\n"
                          : "HTTP/1.1 200 OK\r\nContent-Length: 0\r\n\r\n");
  }
  EXPECT_EQ(names.size(), 2u);
  EXPECT_TRUE(names.contains("PUT /up/db.sqlite SQLite"));
  Play("real 0.3");
  Play("wait 1");
  EXPECT_FALSE(upload.IsRunning());
  EXPECT_FALSE(IsSeen("_percent")) << "also when something went wrong";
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
  TestEPrivacy privacy;
  menus::PrivacyNotificationManager manager(privacy);
  auto& windows = *core::ProjectContext::GetInstance<ui::IWindowsManager>();
  engine::Node& screen = *windows.GetTop()->GetView();
  const auto after = [&](const std::string& command) {
    privacy.Heard.clear();
    EXPECT_EQ(
        manager.TryToShowPrivacyNotification(windows, screen, [&] { privacy.Heard += "closed "; }),
        menus::PrivacyNotice::Toast);
    Play("wait 0.5");
    EXPECT_EQ(manager.TryToShowPrivacyNotification(windows, screen, {}),
              menus::PrivacyNotice::None);
    EXPECT_EQ(Play(command), "ok") << command;
    Play("wait 0.5");
    return privacy.Heard;
  };
  EXPECT_EQ(after("tap _acceptButton"), "seen accept closed ");
  EXPECT_EQ(after("tap _closeButton"), "seen skip closed ");
  EXPECT_EQ(after("drag _background 0 60 0.1"), "seen skip closed ");
  EXPECT_EQ(after("drag _background 90 20 0.1"), "seen ") << "not to a side";
  manager.StartScreenLeft();
  EXPECT_EQ(privacy.Heard, "seen skip ");
  EXPECT_FALSE(IsSeen("_acceptButton"));
}

}  // namespace
}  // namespace app

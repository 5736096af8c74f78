/*
 * Runs the API against a test host with prepared answers and compares what comes back, which
 * headers were sent and which events were told. A test sets the answer for a path, awaits a
 * request made through Api and then looks at the outcome. The entries of the catalogue are checked
 * by calling ValidateContent directly, without the host. The last test uses no fixture and reads
 * the settings that ship with the game.
 */
#include "daily_challenge/content/daily_challenge_backend_api.h"

#include "core/util/text_extensions.h"
#include "daily_challenge/content/test_content_service.h"
#include "engine/scene/settings.h"
#include "services/bridge/lumo_app_info.h"
#include "services/bridge/lumo_dispatcher_android.h"

namespace daily_challenge {
namespace {

class ContentApiTest : public ContentServiceTest {
 protected:
  // Builds a new API on each call and destroys the one before, so the reference is only good until
  // the next call.
  DailyChallengeBackendApi& Api() { return api.emplace(web, settings, json, app, ab); }
  // Needs an answer that failed, as Failure is read without a check. Gives "server 404 ..." for a
  // server's refusal and the bare code, such as "10003", for other failures.
  static std::string Failure(const core::ContentAnswer& answer) {
    const auto* server = dynamic_cast<const core::ServerFallbackData*>(answer.Failure.get());
    return server ? "server " + std::to_string(server->ServerCode) + " " + server->Message
                  : std::to_string(answer.Failure->Code());
  }

  core::WebRequestProvider& web =
      engine::Node::Make("web", &world.Persistent().Root()).Add<core::WebRequestProvider>();
  // Belongs to the derived fixture, so it is destroyed before the base's members that it refers
  // to.
  std::optional<DailyChallengeBackendApi> api;
};

TEST_F(ContentApiTest, TheCatalogueIsAskedForInFull) {
  service.Answer("/api/v1/dc-content", TestHost::Good("[]", "x-lumo-etag: \"8\"\r\n"));
  const auto ask = [&](const std::string& hash) {
    const auto reply = Await(Api().RequestContent(hash, "1.0", "3_2026", "6_2026"));
    EXPECT_FALSE(reply.Failure);
    // Content is set for a fresh answer and unset after a 304, which tells "new" from "old".
    return (reply.Content ? "new " : "old ") + reply.Tag;
  };
  const auto names = [&] {
    std::string names;
    std::istringstream head(service.LastHead("/api/v1/dc-content"));
    for (std::string line; std::getline(head, line);)
      if (line.starts_with("x-lumo-") || line.starts_with("If-"))
        names += line.substr(0, line.find(':')) + " ";
    return names;
  };
  EXPECT_EQ(ask(""), "new \"8\"");
  // The whole list is compared, so this also shows that neither x-lumo-ab nor If-None-Match is
  // sent on the first request.
  EXPECT_EQ(names(),
            "x-lumo-from x-lumo-to x-lumo-status x-lumo-platform x-lumo-ram x-lumo-kaid "
            "x-lumo-kuid x-lumo-app-version x-lumo-screen-resolution ");
  const std::string head = service.LastHead("/api/v1/dc-content");
  // The \r belongs to the comparison: it marks the end of the line, so a longer value would not
  // match.
  for (const char* line :
       {"x-lumo-from: 3_2026\r", "x-lumo-to: 6_2026\r", "x-lumo-status: published\r",
        "x-lumo-kaid: 332244\r", "x-lumo-kuid: player\r"})
    EXPECT_NE(head.find(line), head.npos) << line;

  // These steps bring the controller to where all tests count as started; the x-lumo-ab header in
  // the second request shows that it got there.
  services::LumoAppInfo::SetModuleInitialized();
  plugins[services::AndroidModule::Ab].Answers["GetAbTestGroup"] = std::string();
  ab.Initialize();
  services::LumoDispatcherAndroid::OnMessage("EABTestUpdated", R"({"ab_a":"a_on","ab_b":"b_on"})");
  service.Answer("/api/v1/dc-content", TestHost::Status("304 Not Modified"));
  // The tag goes out with its quotes, just as it came, and the reply to a 304 still carries it.
  EXPECT_EQ(ask("\"8\""), "old \"8\"");
  EXPECT_NE(names().find("x-lumo-ram x-lumo-ab x-lumo-kaid"), std::string::npos);
  EXPECT_NE(service.LastHead("/api/v1/dc-content").find("If-None-Match: \"8\"\r"),
            std::string::npos);
}

TEST_F(ContentApiTest, AListOfHostsThatIsNoneIsAFailure) {
  const struct {
    TestHost::Reply Reply;
    // Told is only how the outcome has to begin, while Event must match in full and is empty where
    // none is expected. The messages start with the number of their ErrorCode: 7 is CantParseCdn,
    // 8 is EmptyCdnList. All of them fit into 32 bytes, so none is cut.
    const char *Told, *Event;
  } cases[] = {
      {TestHost::Good(R"({"content":{"cdn":["a","b"]}})", "X-Lumo-Etag: 3\r\n"), "a b 3", ""},
      {TestHost::Good(R"({"errors":["no","hosts"]})"), "server 1001 no\nhosts",
       R"({"type":"dc_content","message":"8:{\"errors\":[\"no\",\"hosts\"]}"})"},
      {TestHost::Good(R"({"content":{}})"), "server 1001 result is null",
       R"({"type":"dc_content","message":"8:{\"content\":{}}"})"},
      {TestHost::Good("<html>Sign in"), "10003",
       R"({"type":"dc_content","message":"7:FormatError::<html>Sign in"})"},
      {TestHost::Status("500 No"), "server 500 HTTP/1.1 500 No", ""},
      {{"200 OK\r\nContent-Length: 90\r\n\r\n{}"}, "server 0 ", ""},
  };
  // The last case promises 90 bytes and delivers two. That counts as a server failure with code 0
  // and sends no event.
  for (const auto& [reply, expected, event] : cases) {
    service.Answer("/api/v1/coord", reply);
    const auto answer = Await(Api().RequestCdn(""));
    const std::string told = answer.Content
                                 ? core::Joined(answer.Content->Hosts(), " ") + " " + answer.Tag
                                 : Failure(answer);
    EXPECT_TRUE(told.starts_with(expected)) << reply.Text << told;
    EXPECT_EQ(Events("dc_error"), event);
  }
}

TEST_F(ContentApiTest, TheDateIsMeasuredBeforeItIsBelieved) {
  // 0, 13 and 10000 lie just outside what is allowed. 300 does not fit into the eight bits of
  // month, and even wrapped around to 44 it would be refused.
  for (const auto& [reply, expected] : std::map<std::string, const char*>{
           {R"({"month":5,"year":2026})", "5 2026"},
           {R"({"month":13,"year":2026})", "none"},
           {R"({"month":0,"year":2026})", "none"},
           {R"({"month":300,"year":2026})", "none"},
           {R"({"month":5,"year":10000})", "none"},
           {"", "none"},
           {"<html>", "none"},
       }) {
    service.Answer("/api/v1/current-date", TestHost::Good(reply));
    const auto time = Await(Api().RequestServerTime());
    EXPECT_EQ(time ? std::to_string(time->month) + " " + std::to_string(time->year) : "none",
              expected)
        << reply;
  }
}

TEST_F(ContentApiTest, AFileTellsItsSize) {
  // The head promises 1234 bytes and no body follows, so the size can only come from the header. A
  // path without a prepared answer, like the one below, gives 404.
  service.Answer("/pack", {"200 OK\r\nConnection: close\r\nContent-Length: 1234\r\n\r\n"});
  EXPECT_EQ(Await(Api().RequestFileSize(service.Url("/pack"))).Content, 1234);
  EXPECT_TRUE(
      Failure(Await(Api().RequestFileSize(service.Url("/other")))).starts_with("server 404"));
}

TEST_F(ContentApiTest, OnlyMonthsThatAreWholeAreTaken) {
  const DailyChallengeContent good{"12_2026", "pack", "1", "cup", "cup2d", "large", "large2d"};
  // Applies a change to a copy of the good entry and returns what the event says is wrong, or
  // nothing if the entry passes. It also checks that an event is sent exactly when the entry is
  // refused.
  const auto why = [&](auto change, bool isGraphics2DStyle = false) {
    DailyChallengeContent content = good;
    change(content);
    settings.Graphics2DStyle = isGraphics2DStyle;
    const bool isValid = Api().ValidateContent(content);
    std::string event = Events("dc_error");
    EXPECT_EQ(isValid, event.empty());
    const std::string start = R"({"type":"dc_content","message":"5:)";
    // Cuts off the start and the closing quote and brace: of "5:month=13" in the message,
    // "month=13" remains.
    return isValid ? "" : event.substr(start.size(), event.size() - start.size() - 2);
  };
  // The cases follow the order of the checks, and each one passes those before the one it names.
  // The date also becomes the name of the pack's file in the cache, so its form matters beyond the
  // calendar.
  const std::pair<const char*, const char*> dates[] = {{"12_2026", ""},
                                                       {"", "date="},
                                                       {"122026", "date=122026"},
                                                       {"1_2_2026", "date=1_2_2026"},
                                                       {"x_2026", "dateParts[0]=x"},
                                                       {"+1_2026", "dateParts[0]=+1"},
                                                       {"300_2026", "dateParts[0]=300"},
                                                       {"13_2026", "month=13"},
                                                       {"0_2026", "month=0"},
                                                       {"1_../x", "dateParts[1]=../x"},
                                                       {"1_10000", "year=10000"}};
  for (const auto& [date, expected] : dates)
    EXPECT_EQ(why([&](auto& content) { content.date = date; }), expected) << date;

  const auto without = [](std::string DailyChallengeContent::*field) {
    // Captures the field by value, because the parameter is gone by the time the returned function
    // runs.
    return [=](DailyChallengeContent& content) { (content.*field).clear(); };
  };
  using Content = DailyChallengeContent;
  EXPECT_EQ(why(without(&Content::award_asset_id)), "award_asset_id=");
  EXPECT_EQ(why(without(&Content::award_hres_asset_id)), "award_hres_asset_id=");
  EXPECT_EQ(why(without(&Content::updated_at)), "updated_at=");
  // The 2D pictures may be missing until the 2D style is on.
  for (const auto field : {&Content::award_asset_id_2d, &Content::award_hres_asset_id_2d}) {
    EXPECT_EQ(why(without(field)), "");
    EXPECT_NE(why(without(field), true), "");
  }
  EXPECT_EQ(why(without(&Content::dc_path)), "dc_path=");
  // Has to come last: the setting stays on and would hide a missing dc_path from the checks above.
  settings.UseLocalQpk = true;
  EXPECT_EQ(why(without(&Content::dc_path)), "");
}

TEST(DailyChallengeSettings, NoRequestOfTheShippedGameWaitsForEver) {
  const auto shipped =
      engine::LoadSettings<DailyChallengeSettings>("settings/daily_challenge.json");
  // Stops here if the file can't be loaded, since the lines below read through the optional.
  ASSERT_TRUE(shipped);
  EXPECT_GT(shipped->RequestTimeoutConfigs, 0);
  EXPECT_GT(shipped->RequestServerTimeTimeout, 0);
  EXPECT_GT(shipped->RequestTimeoutContent, 0);
}

}  // namespace
}  // namespace daily_challenge

/*
 * Runs the real resource manager, cache and progress against played hosts, and gathers the
 * manager's events in one text, told. The constructor sets up the date, two pack hosts and a
 * catalogue with May, which tests replace through Publish() and Answer(). After Begin(), Told()
 * waits for events and compares them, while the ExpectNextTry helpers move time on and count
 * requests for the hosts.
 */
#pragma once
// For tests: the daily challenges' content, kept up to date as in the game.
#include "daily_challenge/content/daily_challenge_resource_manager.h"
#include "daily_challenge/content/test_content_service.h"

namespace daily_challenge {

// Writes down the ids it is asked for. Only "cup" has a picture; any other id fails.
struct TestCups : IDailyChallengeCupsProvider {
  bool IsInited = true;
  std::string Asked;
  bool IsSlow = false;  // answers when the test says so:
  std::vector<std::function<void()>> Answers;

  bool Inited() const override { return IsInited; }
  void CacheCupSprite(const std::string& id) override { Asked += id + " "; }
  void ProvideCupSprite(const std::string& id, std::function<void(const engine::Sprite&)> callback,
                        std::function<void()> onFailed) override {
    Asked += id + " ";
    // Copies the id and both callbacks, since a slow answer is called after this method has
    // returned.
    const auto answer = [=] {
      id == "cup" ? callback(engine::Sprite::FromPixels(1, 1, {0, 0, 0, 0})) : onFailed();
    };
    IsSlow ? Answers.push_back(answer) : answer();
  }
};

class DailyContentTest : public ContentServiceTest {
 protected:
  DailyContentTest() {
    service.Answer("/api/v1/current-date", TestHost::Good(R"({"month":5,"year":2026})"));
    // One address ends in a slash and the other does not, yet packs are asked for as /a/5_2026.qpk
    // and /b/5_2026.qpk.
    service.Answer("/api/v1/coord", TestHost::Good(R"({"content":{"cdn":[")" + first.Url("/a") +
                                                       "\",\"" + second.Url("/b/") + "\"]}}",
                                                   "x-lumo-etag: hosts\r\n"));
    Publish({Month("5_2026", "1")}, "1");
  }

  static DailyChallengeContent Month(const std::string& key, const std::string& version) {
    return {key, key + ".qpk", version, "cup", "cup2d", "large", "large2d"};
  }
  void Publish(const std::vector<DailyChallengeContent>& months, const std::string& tag) {
    service.Answer("/api/v1/dc-content",
                   TestHost::Good(json.ToJson(months), "x-lumo-etag: " + tag + "\r\n"));
  }
  static TestHost::Reply PackReply(const std::string& levels) {
    const engine::Bytes pack = Pack(levels);
    return TestHost::Good({pack.begin(), pack.end()});
  }

  // The game begins; what it had before is still there.
  void Begin() {
    // The old manager goes first, as it was given the progress and cache that are replaced below.
    // The provider stays, and with it what was saved.
    if (content) content->Owner().Destroy();
    Frame();
    progress.emplace(settings, provider);
    cache.emplace(provider);
    content = &engine::Node::Make("daily", &world.Persistent().Root())
                   .Add<DailyChallengeResourceManager>();
    content->OnQpkDownloaded.Add(this, [this](const std::string& month) { told += month + " "; });
    content->OnContentUpdated.Add(this, [this] { told += "catalogue "; });
    content->OnDownloadError.Add(
        this, [this](const DailyChallengeLumoPopupData& popup, const auto& failure) {
          const auto* pack = dynamic_cast<const PackageFallbackData*>(failure.get());
          // A pack's failure is told by its month, any other by its code.
          told += "no " + (pack ? pack->Id : std::to_string(failure->Code())) + " " +
                  engine::EnumName(popup.Reason) + " ";
        });
    content->Initialize({settings, app, ab, *progress, *cache, sender, provider, json, cups});
  }
  void Told(const std::string& expected) {
    // Waits for the length only, so that a wrong text of the same length fails at the comparison.
    Wait([&] { return told.size() >= expected.size(); });
    EXPECT_EQ(std::exchange(told, ""), expected);
  }
  // Whether it asks anew by itself: then, and not before.
  void ExpectNextTryAfter(int seconds) {
    const int before = Tries();
    // For 30 seconds, nothing may come by 29, and one try must come once 31 have passed.
    Pass(seconds - 1);
    Settle();
    EXPECT_EQ(Tries(), before);
    Pass(2);
    Wait([&] { return Tries() == before + 1; });
  }
  void ExpectNoNextTry() {
    const int before = Tries();
    // Longer than 300 seconds, the longest wait between tries that the tests expect.
    Pass(400);
    Settle();
    EXPECT_EQ(Tries(), before);
  }
  // Each try asks for the hosts first, so their requests count the tries.
  int Tries() { return service.Count("/api/v1/coord"); }
  std::string Levels(int month = 5) {
    return content->GetResourceString(engine::DateTime::FromParts(2026, month, 3), "levels");
  }

  // Optional, so that Begin() can build them anew in place.
  std::optional<DailyChallengeDataController> progress;
  std::optional<DailyChallengeCacheManager> cache;
  IDailyChallengeAppStateSender sender;
  TestCups cups;
  DailyChallengeResourceManager* content = nullptr;
  std::string told;
};

}  // namespace daily_challenge

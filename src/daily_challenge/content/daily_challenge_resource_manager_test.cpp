/*
 * Plays the content service and two pack hosts against DailyChallengeResourceManager and checks
 * what it tells, keeps and reports. A test sets the hosts' answers, has Begin() start the manager,
 * and compares what its events wrote down in order: "catalogue" for an updated catalogue, a
 * month's key for a pack that arrived, "no" with an id and a reason for a failure. Told() and
 * Events() empty what they return, so a check sees just what came since the last one. Begin()
 * called again stands for a restart over the same saved data.
 */
#include "daily_challenge/content/test_daily_content.h"

namespace daily_challenge {
namespace {

TEST_F(DailyContentTest, MonthsAreDownloadedOnceAndRenewed) {
  Publish({Month("4_2026", "1"), Month("5_2026", "1"), Month("12_2025", "1"), Month("6_2026", "1")},
          "1");
  for (const char* month : {"4_2026", "5_2026", "12_2025", "6_2026"})
    first.Answer("/a/" + std::string(month) + ".qpk", PackReply(month));
  Begin();
  // The catalogue's order does not matter: the current month, May, comes first, then the next one,
  // then the past ones from the newest back.
  Told("catalogue 5_2026 6_2026 4_2026 12_2025 ");
  EXPECT_EQ(Levels(), "5_2026");
  EXPECT_EQ(Levels(4), "4_2026");
  // March is not in the catalogue, so there is no text to read.
  EXPECT_EQ(Levels(3), "");
  // On 19 May the span begins three months back and ends with May itself.
  EXPECT_EQ(Events("dc_download_catalog_finish"),
            R"({"from":"2026_02","to":"2026_05","success":1,"error":""})");

  // Nothing is new.
  service.Answer("/api/v1/coord", TestHost::Status("304 Not Modified"));
  service.Answer("/api/v1/dc-content", TestHost::Status("304 Not Modified"));
  Begin();
  Told("catalogue ");
  // The tags of the earlier answers outlive the restart and go out again, so that a 304 can leave
  // both hosts and catalogue as they were.
  EXPECT_NE(service.LastHead("/api/v1/coord").find("If-None-Match: hosts\r"), std::string::npos);
  EXPECT_NE(service.LastHead("/api/v1/dc-content").find("If-None-Match: 1\r"), std::string::npos);
  EXPECT_EQ(Levels(), "5_2026");
  EXPECT_EQ(first.Count("/a/5_2026.qpk"), 1);

  // A newer pack may be played from the next download on.
  Publish({Month("5_2026", "2")}, "2");
  first.Answer("/a/5_2026.qpk", PackReply("new"));
  Begin();
  Told("catalogue ");
  // A newer pack for a month that can already be played is not told by its key. It waits in
  // PacksToUpdates while the old levels are still read.
  Wait([&] { return cache->Data().PacksToUpdates.contains("5_2026"); });
  EXPECT_EQ(Levels(), "5_2026");
  Frame();
  content->DownloadContent();
  Told("catalogue ");
  EXPECT_EQ(Levels(), "new");
  // Version 2 is in use now, so no third fetch follows.
  Pass(1);
  EXPECT_EQ(first.Count("/a/5_2026.qpk"), 2);
}

TEST_F(DailyContentTest, TheNextMonthComesInTime) {
  // The header names the last month wanted: on the 19th that is still May, on the 20th it is June.
  for (const auto& [day, to] : std::map<int, const char*>{{19, "5_2026"}, {20, "6_2026"}}) {
    engine::Clock::Get().SetWall(engine::DateTime::FromParts(2026, 5, day, 12));
    settings.UseLocalQpk = true;
    Begin();
    Told("catalogue ");
    EXPECT_NE(service.LastHead("/api/v1/dc-content").find("x-lumo-to: " + std::string(to) + "\r"),
              std::string::npos);
  }
  // With levels of its own the game wants no packs; but it can always ask anew.
  EXPECT_EQ(first.Count("/a/5_2026.qpk"), 0);
  content->DownloadContent();
  Told("catalogue ");
}

TEST_F(DailyContentTest, NothingBrokenIsKeptAndWhatWasThereStays) {
  first.Answer("/a/5_2026.qpk", PackReply("old"));
  Begin();
  Told("catalogue 5_2026 ");

  const std::string good = PackReply("new").Text;
  const std::string body = good.substr(good.find("\r\n\r\n") + 4);
  const std::string start = "200 OK\r\nConnection: close\r\n";
  // An answer that ends before its stated length, say 5 bytes early, is a "timeout", and so is an
  // empty one. One that ends properly but holds no whole pack is "damaged": 20 bytes of the body
  // under a length of 20, or a body without a length that lacks its last 12 bytes, where only the
  // pack itself can show the loss.
  const struct {
    TestHost::Reply Reply;
    const char* Error;
  } cases[] = {
      {TestHost::Status("404 Not Found"), "404"},
      {TestHost::Status("500 No", "try later"), "500"},
      {TestHost::Good("<html>Sign in to this network</html>"), "damaged"},
      {TestHost::Good(""), "damaged"},
      {{good.substr(0, good.size() - 5)}, "timeout"},
      {{start + "Content-Length: 9999\r\n\r\n" + body}, "timeout"},
      {{start + "Content-Length: 20\r\n\r\n" + body}, "damaged"},
      {{start + "\r\n" + body.substr(0, body.size() - 12)}, "damaged"},
      {{""}, "timeout"},
  };
  int version = 1;
  for (const auto& [reply, error] : cases) {
    // Counts from 2, so that each case has a new tag and a version other than the "1" of the pack
    // that is kept.
    const std::string tag = std::to_string(++version);
    Publish({Month("5_2026", tag), Month("6_2026", tag)}, tag);
    for (TestHost* host : {&first, &second})
      for (const char* month : {"5_2026", "6_2026"})
        host->Answer((host == &first ? "/a/" : "/b/") + std::string(month) + ".qpk", reply);
    // Empties the events, which in the first case still hold the good download.
    Events("dc_download_pack_finish");
    Begin();
    // Two months on two hosts make four failures, both hosts being tried for May before June.
    Told(
        "catalogue no 5_2026 no_content no 5_2026 no_content no 6_2026 no_content "
        "no 6_2026 no_content ");
    EXPECT_EQ(Levels(), "old") << reply.Text;
    EXPECT_FALSE(cache->IsPackContentExist("6_2026"));
    EXPECT_TRUE(cache->Data().PacksToUpdates.empty());
    // Both hosts' failures make one event for the month. In the first case May's reads
    // {"month":"2026_05","success":0,"error":"404"}.
    const std::string failed = R"(","success":0,"error":")" + std::string(error) + "\"}";
    EXPECT_EQ(Events("dc_download_pack_finish"),
              R"({"month":"2026_05)" + failed + R"({"month":"2026_06)" + failed);
  }

  first.Answer("/a/6_2026.qpk", PackReply("june"));
  first.Answer("/a/5_2026.qpk", PackReply("new"));
  ExpectNextTryAfter(30);
  // June is new and is told. May only replaces a pack that is there, so its key does not appear.
  Told("catalogue 6_2026 ");
  EXPECT_EQ(Levels(6), "june");
}

// May fails on both hosts, while April, the last in order, comes from the second. That success
// means no further try is planned, although May is still missing.
TEST_F(DailyContentTest, TheLastPackTellsWhetherToTryAgain) {
  Publish({Month("5_2026", "1"), Month("4_2026", "1")}, "1");
  second.Answer("/b/4_2026.qpk", PackReply("april"));
  Begin();
  Told("catalogue no 5_2026 no_content no 5_2026 no_content no 4_2026 no_content 4_2026 ");
  ExpectNoNextTry();

  // The month's failure is told once in a session.
  EXPECT_NE(Events("dc_download_pack_finish").find(R"("month":"2026_05","success":0)"),
            std::string::npos);
  // April is stored by now, so only May is tried. The check above has taken its event out, and a
  // new one comes only after SessionChanged.
  for (const bool isNewSession : {false, true}) {
    if (isNewSession) sender.SessionChanged.Raise();
    content->DownloadContent();
    Told("catalogue no 5_2026 no_content no 5_2026 no_content ");
    EXPECT_EQ(!Events("dc_download_pack_finish").empty(), isNewSession);
    Frame();
  }
}

TEST_F(DailyContentTest, AFullDiskIsNoSuccess) {
  // A plain file stands where a folder is needed, so a whole pack can't be stored. That counts as
  // a failed download: the second host is tried, and later both again.
  engine::WriteWhole(folder.Path / "Orvane", std::string_view("no folder"));
  first.Answer("/a/5_2026.qpk", PackReply("may"));
  second.Answer("/b/5_2026.qpk", PackReply("may"));
  Begin();
  Told("catalogue no 5_2026 no_content no 5_2026 no_content ");
  std::filesystem::remove(folder.Path / "Orvane");
  ExpectNextTryAfter(30);
  Told("catalogue 5_2026 ");
}

TEST_F(DailyContentTest, AHostThatStandsStillIsLeft) {
  Begin();
  const std::string pack = PackReply("may").Text;
  const std::string body = pack.substr(pack.find("\r\n\r\n") + 4);
  // The first host does not say how long it will be.
  first.Answer("/a/5_2026.qpk", {"200 OK\r\nConnection: close\r\n\r\n" + body.substr(0, 9), true});
  // The header gives the full length but 9 bytes are held back, so progress can be reckoned and
  // stays below 1.
  second.Answer("/b/5_2026.qpk", {pack.substr(0, pack.size() - 9), true});
  float progress = 0;
  content->OnQpkDownloadProgressChanged.Add(
      this, [&](const std::string& month, float now) { progress = month == "5_2026" ? now : -1; });
  Wait([&] { return first.Count("/a/5_2026.qpk") == 1; });
  Settle();
  told.clear();
  // Four single bytes, two seconds apart, take eight seconds in all. Each one renews the patience
  // with the host, so it is not left.
  for (std::size_t at = 9; at < 13; ++at) {
    Pass(2);
    first.WriteMore(body.substr(at, 1));
    Settle();
  }
  // A single frame of 600 seconds does not count as standing still. Two more seconds bring nothing
  // either, and only the third makes the manager leave for the second host.
  Frame(600);  // out of sight
  Pass(2);
  EXPECT_EQ(told, "");
  Pass(1);
  Told("no 10002 no_content ");
  EXPECT_TRUE(first.IsLeft());
  Wait([&] { return progress > 0; });
  EXPECT_LT(progress, 1);
  second.WriteMore(pack.substr(pack.size() - 9));
  Told("5_2026 ");
  EXPECT_EQ(Levels(), "may");
}

TEST_F(DailyContentTest, WithoutANetworkItWaitsEverLonger) {
  engine::SetNetworkReachable(false);
  Begin();
  Told("no 10002 no_internet ");
  EXPECT_EQ(content->LastErrorPopupData().ScreenId, "dc_no_internet");
  EXPECT_EQ(Events("dc_download_catalog_finish"),
            R"({"from":"2026_02","to":"2026_05","success":0,"error":"no internet"})");
  // The wait doubles from 30 to 120 seconds, then becomes 300 and stays there.
  for (const int delay : {30, 60, 120, 300, 300}) {
    Pass(delay - 1);
    EXPECT_EQ(told, "");
    // Allows up to 20 frames of 0.1 seconds, two seconds in all, around the moment when the try is
    // due.
    for (int i = 0; i < 20 && told.empty(); ++i) Frame(0.1);
    Told("no 10002 no_internet ");
  }
  // Without a network no request goes out, not even the one for the date.
  EXPECT_EQ(Tries() + service.Count("/api/v1/current-date"), 0);

  // Whoever asks now does not wait, and the try that was due comes no more.
  engine::SetNetworkReachable(true);
  settings.UseLocalQpk = true;
  content->DownloadContent();
  // A second call while the first is under way adds no request of its own.
  content->DownloadContent();
  Told("catalogue ");
  ExpectNoNextTry();
  EXPECT_EQ(Tries(), 1);
  EXPECT_EQ(service.Count("/api/v1/current-date"), 1);
}

TEST_F(DailyContentTest, ACatalogueThatCanNotBeReadLeavesTheOldOne) {
  settings.UseLocalQpk = true;
  Begin();
  Told("catalogue ");
  const std::pair<const char*, TestHost::Reply> cases[] = {
      {"/api/v1/dc-content", TestHost::Good("<html>Sign in</html>", "x-lumo-etag: 2\r\n")},
      {"/api/v1/dc-content", TestHost::Good("null", "x-lumo-etag: 2\r\n")},
      {"/api/v1/dc-content", TestHost::Good("", "x-lumo-etag: 2\r\n")},
      {"/api/v1/dc-content", TestHost::Status("503 No")},
      {"/api/v1/dc-content", {"", true}},
      {"/api/v1/coord", TestHost::Good(R"({"content":{"cdn":[]}})", "x-lumo-etag: 2\r\n")},
      {"/api/v1/coord", TestHost::Good("<html>")},
      {"/api/v1/coord", {"200 OK\r\nContent-Length: 5\r\n\r\n{", true}},
  };
  // Some cases leave their answer open, so only the timeout ends them.
  settings.RequestTimeoutConfigs = settings.RequestTimeoutContent = 1;
  for (const auto& [path, reply] : cases) {
    // Both paths first answer that nothing changed, then the case replaces one of them. In the
    // other order its reply would be overwritten.
    service.Answer("/api/v1/coord", TestHost::Status("304 Not Modified"));
    service.Answer("/api/v1/dc-content", TestHost::Status("304 Not Modified"));
    service.Answer(path, reply);
    Begin();
    Wait([&] { return !told.empty(); });
    // Only the start of the code is compared, so 10002 and 10005 would both do.
    EXPECT_TRUE(std::exchange(told, "").starts_with("no 1000")) << reply.Text;
    EXPECT_TRUE(content->ContentExists("5_2026"));
    service.Answer(path, TestHost::Status("304 Not Modified"));
    ExpectNextTryAfter(30);
    Told("catalogue ");
  }
}

TEST_F(DailyContentTest, AWrongClockExplainsWhatFails) {
  service.Answer("/api/v1/current-date", TestHost::Status("500 No"));
  settings.UseLocalQpk = true;
  Begin();
  Told("catalogue ");
  // No date from the service is no proof that the clock is wrong.
  EXPECT_FALSE(content->CheckForServerTimeError());
  service.Answer("/api/v1/current-date", TestHost::Good(R"({"month":5,"year":2027})"));
  // The date is asked for again within this time, and the answer is now a year ahead of the clock.
  Pass(31);
  Wait([&] { return content->CheckForServerTimeError(); });
  service.Answer("/api/v1/coord", TestHost::Status("500 No"));
  content->DownloadContent();
  // The request itself fails with a 500, but the wrong clock, once known, decides the reason that
  // is told.
  Told("no 10005 incorrect_date ");
}

// The shipped game asks itself, also where there is no network.
TEST_F(DailyContentTest, TheGamesOwnFolderIsAServiceToo) {
  engine::SetNetworkReachable(false);
  engine::Folders::Get().Content = folder.Path / "content";
  // Writes a file and beside it its headers, which carry the tag that a host would send.
  const auto put = [&](const std::string& name, const std::string& text, const char* headers = "") {
    engine::WriteWhole(folder.Path / "content/online/daily" / name, text);
    engine::WriteWhole(folder.Path / "content/online/daily" / (name + ".headers"),
                       std::string_view(headers));
  };
  const engine::Bytes may = Pack("may");
  put("api/v1/coord", R"({"content":{"cdn":["game://daily"]}})", "x-lumo-etag: 1");
  put("api/v1/dc-content", json.ToJson(std::vector{Month("5_2026", "1"), Month("6_2026", "1")}),
      "x-lumo-etag: 1");
  put("5_2026.qpk", {may.begin(), may.end()});
  // Lacks its last 12 bytes and is refused like a damaged download. With one host in the list, it
  // fails just once.
  put("6_2026.qpk", {may.begin(), may.end() - 12});
  settings.Url = "game://daily";
  Begin();
  Told("catalogue 5_2026 no 6_2026 no_content ");
  EXPECT_EQ(Levels(), "may");
  Begin();
  // May is stored and not fetched again, while June is tried anew.
  Told("catalogue no 6_2026 no_content ");
  EXPECT_EQ(Levels(), "may");
}

TEST_F(DailyContentTest, TheMonthsCupsAreFetchedBeforeTheyAreSeen) {
  settings.UseLocalQpk = true;
  cups.IsInited = false;
  Begin();
  Told("catalogue ");
  EXPECT_EQ(cups.Asked, "");
  cups.IsInited = true;
  cups.OnInited.Raise();
  // The second signal asks for nothing more.
  cups.OnInited.Raise();
  EXPECT_EQ(std::exchange(cups.Asked, ""), "cup large ");
  settings.Graphics2DStyle = true;
  Begin();
  Told("catalogue ");
  EXPECT_EQ(std::exchange(cups.Asked, ""), "cup2d large2d ");
  content->CacheHResCupForMonth("5_2026");
  // June is not in the catalogue, so only May's picture is asked for.
  content->CacheHResCupForMonth("6_2026");
  EXPECT_EQ(cups.Asked, "large2d ");
}

TEST_F(DailyContentTest, ACupIsThereOrKnownOrNot) {
  settings.UseLocalQpk = true;
  Begin();
  Told("catalogue ");
  const auto load = [&](int month, bool isHighRes) {
    content->LoadQpkCupSprite(
        engine::DateTime::FromParts(2026, month, 9),
        [&](const engine::Sprite&, const engine::DateTime& date) {
          told += "cup of " + std::to_string(date.Month());
        },
        [&](bool isKnown) { told += isKnown ? "later" : "unknown"; }, isHighRes);
    return std::exchange(told, "");
  };
  EXPECT_EQ(load(5, false), "cup of 5");
  // TestCups fails for any id but "cup". May is in the catalogue, though, so the large picture is
  // "later" and no error is sent.
  EXPECT_EQ(load(5, true), "later");
  EXPECT_EQ(Events("dc_error"), "");
  EXPECT_EQ(load(6, false), "unknown");
  // The message is the day and the month, here the 9th of June.
  EXPECT_EQ(Events("dc_error"), R"({"type":"cup","message":"9:6"})");
}

// Its pictures were of another kind.
TEST_F(DailyContentTest, AnEarlierCatalogueIsSentAnew) {
  settings.UseLocalQpk = true;
  // Saved before the manager starts. Its tag "1" must not be sent, since a 304 would leave this
  // old catalogue in use, and its cups are not asked for.
  provider.SetValue(
      "DailyChallengeResourceManager.Data",
      DailyChallengeResourceManager::ResourceManagerData{.ConfigHash = "",
                                                         .Content = {Month("5_2026", "1")},
                                                         .CdnHash = "",
                                                         .ContentHash = "1",
                                                         .Cdn = {}});
  Begin();
  EXPECT_EQ(cups.Asked, "");
  Told("catalogue ");
  EXPECT_EQ(service.LastHead("/api/v1/dc-content").find("If-None-Match"), std::string::npos);
  EXPECT_EQ(std::exchange(cups.Asked, ""), "cup large ");
  // The catalogue saved by the last run is good, so its cups are asked for at once, before any
  // answer comes.
  Begin();
  EXPECT_EQ(cups.Asked, "cup large ");
}

}  // namespace
}  // namespace daily_challenge

#include "../online_content/making.h"
#include "content_server.h"
#include "core/storage/binary_serializer.h"
#include "daily_challenge/content/test_daily_content.h"
#include "puzzle/model/packed_boards.h"
#include "source_folder.h"

namespace content_server {
namespace {

using engine::DateTime;
using Manager = daily_challenge::DailyChallengeResourceManager;

// The daily challenges' own client, the content as the build makes it, and whoever sends it.
class ServedDailyContentTest : public daily_challenge::DailyContentTest {
 protected:
  static void SetUpTestSuite() {
    _content = std::make_unique<engine::TestFolder>();
    online_content::MakeAll(CAGEGRID_ROOT "/content", _content->Path / "online");
  }
  static void TearDownTestSuite() { _content.reset(); }
  // The server is a member and has its port by now, so its address can go into the settings.
  ServedDailyContentTest() {
    engine::Folders::Get().Content = _content->Path;
    settings.Url = server.Url() + "daily";
  }

  // A level for each day; none without the month's pack.
  std::vector<puzzle::KillerBoard> Days(const DateTime& month, const char* difficulty) {
    return core::BinarySerializer().Deserialize<std::vector<puzzle::KillerBoard>>(
        content->GetResourceBytes(month, difficulty));
  }

  static inline std::unique_ptr<engine::TestFolder> _content;
  ContentServer server{_content->Path / "online", 0};
};

TEST_F(ServedDailyContentTest, EveryMonthOfEveryYearHasLevels) {
  settings.MonthBeforeInstallDate = 1;
  // The list holds copies made before the first round, so writing to settings.Url below does not
  // change the second address.
  for (const std::string& url : {std::string("game://daily"), settings.Url})
    for (const int year : {2026, 2031}) {
      engine::Clock::Get().SetWall(DateTime::FromParts(year, 12, 20, 12));
      // What the round before has stored would otherwise carry over into this one.
      preferences.DeleteAll();
      settings.Url = url;
      Begin();
      // The present month is first, then the newest.
      const std::string end = "_" + std::to_string(year) + " ";
      // For 2026 this is "catalogue 12_2026 1_2027 11_2026 ".
      Told("catalogue 12" + end + "1_" + std::to_string(year + 1) + " 11" + end);
      const DateTime december = DateTime::FromParts(year, 12, 1);
      for (const char* difficulty : {"easy", "medium", "hard", "expert", "evil"}) {
        const auto days = Days(december, difficulty),
                   next = Days(december.AddMonths(1), difficulty);
        // December and January both have 31 days.
        ASSERT_EQ(days.size(), 31u);
        ASSERT_EQ(next.size(), 31u);
        EXPECT_NE(days.front().IdealValues, next.front().IdealValues);
      }
    }
}

TEST_F(ServedDailyContentTest, NoTroubleHarmsWhatIsThere) {
  settings.MonthBeforeInstallDate = 0;
  Begin();
  Told("catalogue 5_2026 ");
  const DateTime may = DateTime::FromParts(2026, 5, 1);
  for (const char* below : {"daily/api/v1/coord", "daily/api/v1/dc-content", "daily/levels"})
    for (const Trouble trouble : engine::EnumValues<Trouble>()) {
      if (trouble == Trouble::None || trouble == Trouble::OtherTag) continue;
      SCOPED_TRACE(engine::EnumName(trouble) + " " + below);
      // What is there comes from an earlier time.
      ASSERT_TRUE(cache->SaveToCache(Month("5_2026", "old"), Pack("old")));
      auto known =
          provider.GetValue<Manager::ResourceManagerData>("DailyChallengeResourceManager.Data");
      // Matches the old pack saved above, so that the served catalogue differs from what is known
      // once it gets through.
      known.CdnHash = known.ContentHash = "old";
      provider.SetValue("DailyChallengeResourceManager.Data", known);

      server.Make(trouble, below);
      settings.RequestTimeoutConfigs = settings.RequestTimeoutContent =
          trouble == Trouble::Slow ? 1 : 60;
      Begin();
      Wait([&] { return told.find("no ") != told.npos; });
      EXPECT_TRUE(content->ContentExists("5_2026"));
      EXPECT_EQ(Levels(), "old");
      // A spoiled answer must not mark the month for an update.
      EXPECT_TRUE(cache->Data().PacksToUpdates.empty());

      server.Make(Trouble::None);
      settings.RequestTimeoutConfigs = settings.RequestTimeoutContent = 60;
      told.clear();
      // The next attempt has to come after 29 and by 31: nothing is told at first, then 2 more
      // bring the catalogue.
      Pass(29);
      Settle();
      EXPECT_EQ(told, "");
      Pass(2);
      Told("catalogue ");
      // The new pack is only noted here. It takes the old one's place after DownloadContent below,
      // and the 31 levels of May show that it has.
      Wait([&] { return cache->Data().PacksToUpdates.contains("5_2026"); });
      EXPECT_EQ(Levels(), "old") << "it may be played right now";
      Frame();
      content->DownloadContent();
      Told("catalogue ");
      EXPECT_EQ(Days(may, "easy").size(), 31u);
    }
}

}  // namespace
}  // namespace content_server

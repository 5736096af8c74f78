/*
 * Follows the weekly events through the client that players have: it asks for the events at chosen
 * times, downloads the packages and checks what is in them. The fixture works on a copy of the
 * built content, shared by the suite, and holds the clock at a Monday from which the tests count
 * weeks. Events moves that clock and leaves it there, so later steps of a test happen at the time
 * asked for last. One test runs the making of the packages itself to see when a package counts as
 * new, and the last compares the built versions with those in the sources.
 */
#include <ranges>
#include <set>

#include "../online_content/events.h"
#include "awards/store/awards_graphic_package.h"
#include "content_server.h"
#include "core/storage/prefs_data_provider.h"
#include "core/util/text_extensions.h"
#include "core/web/test_web.h"
#include "liveops/content/live_ops_localization.h"
#include "liveops/content/live_ops_resource_manager.h"
#include "liveops/events/live_ops_levels.h"
#include "source_folder.h"

namespace content_server {
namespace {

using engine::DateTime;
using namespace liveops;

// A billion bytes, whatever the disk of this machine has left, so that the tests do not depend on
// it.
struct EnoughRoom : services::IStorageInfoProvider {
  std::uint64_t GetAvailableSpace() const override { return 1'000'000'000; }
};

// The events' own client, and a copy of what the build has made for it.
class ServedEventsTest : public testing::Test, public engine::Trackable, protected core::TestWeb {
 protected:
  // A copy, since one of the tests rewrites the plan of events. The parent folder is made first,
  // as copy creates only the last folder of its target.
  static void SetUpTestSuite() {
    _content = std::make_unique<engine::TestFolder>();
    std::filesystem::create_directory(_content->Path / "online");
    std::filesystem::copy(engine::Folders::For({}).Content / "online/events",
                          _content->Path / "online/events",
                          std::filesystem::copy_options::recursive);
  }
  static void TearDownTestSuite() { _content.reset(); }
  ServedEventsTest() {
    engine::Folders::Get().Content = _content->Path;
    engine::Clock::Get().Hold(Start);
    settings.Url = "game://events";
    engine::Node& node = engine::Node::Make("events", &world.Persistent().Root());
    client = &node.Add<LiveOpsResourceManager>();
    client->Initialize({settings, provider, json, node.Add<core::WebRequestProvider>(), room, ab});
    // Gathers each package the client reports as downloaded, so that a test can count them by
    // type.
    client->PackageDownloaded.Add(this, [this](const auto&, const PackageData& package, auto&) {
      downloaded.push_back(package.PackId());
    });
  }
  ~ServedEventsTest() override { engine::Clock::Get().Release(); }

  // What the service tells a player at that time.
  std::vector<LiveOpsEventConfig> Events(const DateTime& now) {
    engine::Clock::Get().SetWall(now);
    std::optional<LiveOpsConfig> config;
    // A failed request sets nothing, so it shows as a wait below that never gets its config.
    client->RequestConfig(
        -1, "", [&](const LiveOpsConfig& told, bool) { config = told; }, [](const auto&) {});
    Wait([&] { return config.has_value(); });
    return config.value_or(LiveOpsConfig()).content;
  }
  // The first second belongs to the event and its end does not, so neighbours need not overlap:
  // with a duration of 604,800 seconds it is on at 604,799 and over at 604,800, when the next may
  // begin.
  static bool IsOn(const LiveOpsEventConfig& event, const DateTime& now) {
    const double seconds = now.SecondsSince(event.GetStartDate().value());
    return seconds >= 0 && seconds < event.duration;
  }
  void Download(const LiveOpsEventConfig& event) {
    bool isHere = false;
    // Added before the download starts, so that an immediate end is not missed, and removed below
    // because it refers to a local variable.
    const auto token =
        client->DownloadComplete.Add(this, [&](const EventToDownload&) { isHere = true; });
    client->DownloadDependencies(event, true);
    Wait([&] { return isHere; });
    client->DownloadComplete.Remove(token);
  }

  static inline const DateTime Start = DateTime::FromParts(2026, 12, 21, 7);  // a Monday
  static inline std::unique_ptr<engine::TestFolder> _content;
  core::JsonProvider json;
  engine::Preferences preferences;
  // Built from the json and preferences above, which therefore have to be declared first.
  core::PrefsDataProvider provider{&json, preferences};
  LiveOpsSettings settings;
  EnoughRoom room;
  services::LumoAbController ab;
  LiveOpsResourceManager* client = nullptr;
  std::vector<PackId> downloaded;
};

TEST_F(ServedEventsTest, ThereIsAlwaysOneAndNeverTheSameTwice) {
  // 0 stands for no event seen yet.
  int lastId = 0;
  std::string names, last;
  for (int week = 0; week < 30; ++week)
    // Its first and last second, and a night between.
    for (const double second : {0., 2.7 * 86'400, 7 * 86'400. - 1}) {
      const DateTime now = Start.AddDays(7 * week).AddSeconds(second);
      SCOPED_TRACE(now.ToText());
      const auto events = Events(now);
      for (const LiveOpsEventConfig& event : events) EXPECT_EQ(event.Problem(), "");
      const auto present =
          std::ranges::find_if(events, [&](const auto& event) { return IsOn(event, now); });
      ASSERT_NE(present, events.end());
      EXPECT_EQ(std::ranges::count_if(events, [&](const auto& event) { return IsOn(event, now); }),
                1);
      // What is over is still spoken of for two days, and what comes can be fetched.
      for (const double days : {-2., 6.9})
        EXPECT_EQ(std::ranges::count_if(
                      events, [&](const auto& event) { return IsOn(event, now.AddDays(days)); }),
                  1);
      // The second and third moment of a week should find the event of the first, so the checks
      // below run once for each event.
      if (present->id == lastId) continue;
      // A new event may appear only at the very start of a week, at 0 and not at 233,280 or
      // 604,799 seconds.
      EXPECT_EQ(second, 0);
      EXPECT_NE(present->local_prefix, last);
      // The first id may be any; from then on they count up by one, without gaps.
      EXPECT_TRUE(lastId == 0 || present->id == lastId + 1);
      lastId = present->id;
      last = present->local_prefix;
      // The search for an underscore starts at index 10, just behind "postcards_", so
      // "postcards_winter" stays in one piece and only what follows a later underscore is cut.
      // Without a later one the whole id is taken, as with "winter".
      names += present->analytics_id.substr(0, present->analytics_id.find('_', 10)) + " ";
    }
  EXPECT_TRUE(
      names.starts_with("postcards_winter winter postcards_valley valley_back "
                        "postcards_harbour harbour_back postcards_forest "))
      << names;
}

TEST_F(ServedEventsTest, APlanGivesWayToTheNextOneOnItsDay) {
  const std::filesystem::path plans = _content->Path / "online/events/api/v1/event.weeks";
  // The folder belongs to the whole suite, so the plan is remembered here and written back before
  // the result is checked.
  const std::string known = engine::ReadText(plans).value_or("");
  // The lines take turns week by week, from the plan's date on and also backwards before it: 14
  // December is a, the 21st b and the 28th c, while 7 December is c and 30 November b. From 4
  // January the second plan holds, with its single line for every week.
  engine::WriteWhole(plans, std::string_view(R"(from 2026-12-14
{"id": {id}, "analytics_id": "a"}
{"id": {id}, "analytics_id": "b"}
{"id": {id}, "analytics_id": "c"}
from 2027-01-04
{"id": {id}, "analytics_id": "new"}
)"));
  std::string names;
  // Each answer has the week before, the present one and the next. Start is 21 December, so week 0
  // gives a b c, and week 2, which is 4 January, gives c new new.
  for (const int week : {-2, 0, 1, 2, 3}) {
    for (const auto& event : Events(Start.AddDays(7 * week))) names += event.analytics_id + " ";
    names += "| ";
  }
  engine::WriteWhole(plans, std::string_view(known));
  EXPECT_EQ(names, "b c a | a b c | b c new | c new new | new new new | ");
}

// Levels ------------------------------------------------------------------------------------------

void CheckSequence(const LiveOpsSequence& sequence, const LiveOpsEventConfig& event) {
  constexpr std::size_t Fewest = 20, Most = 45;
  EXPECT_GE(sequence.Levels.size(), Fewest);
  EXPECT_LE(sequence.Levels.size(), Most);
  std::set<std::string> ids;
  std::map<int, int> sizes;
  int stage = 0;
  for (const LiveOpsSequenceLevel& level : sequence.Levels) {
    // The insertion tells whether the id is new, so a level that comes twice fails here.
    EXPECT_TRUE(ids.insert(level.Id).second) << level.Id;
    EXPECT_TRUE(level.S == stage || level.S == stage + 1) << level.Id;
    stage = level.S;
    ++sizes[stage];
    EXPECT_TRUE((std::set{1, 2, 3, 4, 7}.contains(level.D))) << "the game has no such levels";
  }
  // Patches form a square of 2, 3 or 4 a side, hence 4, 9 or 16 levels. The stages of a map may
  // have other sizes, within the total above.
  for (const auto& [index, size] : sizes)
    EXPECT_TRUE(event.seasonal_type == LiveOpsEventType::map || size == 4 || size == 9 ||
                size == 16)
        << "no square of patches: " << size;

  // The loop below takes one stage size for each reward, so the counts have to agree first.
  ASSERT_EQ(sequence.Rewards.size(), sizes.size());
  int solved = 0;
  for (int index = 0; const LiveOpsSequenceReward& reward : sequence.Rewards) {
    // A reward names the number of levels solved by the end of its stage: stages of 4, 9 and 9
    // give 4, 13 and 22.
    EXPECT_EQ(reward.level, solved += sizes[index]);
    EXPECT_EQ(reward.type, "award");
    EXPECT_EQ(reward.value, index++);
    // The index has moved on by now, so the award is looked up by the reward's own value.
    const LiveOpsCustomAwardItemMeta* award = event.GetAward(reward.value);
    ASSERT_TRUE(award);
    EXPECT_EQ(award->name, reward.Award);
  }
}

TEST_F(ServedEventsTest, EveryEventOfTheSeasonHasAllThatItNeeds) {
  constexpr int LargestPackage = 300'000;
  // Outside the loop, as an award id may not come back in any of the 24 weeks.
  std::set<int> awards;
  for (int week = 0; week < 24; ++week) {
    const auto events = Events(Start.AddDays(7 * week));
    const auto event = std::ranges::find_if(
        events, [&](const auto& one) { return IsOn(one, Start.AddDays(7 * week)); });
    ASSERT_NE(event, events.end());
    SCOPED_TRACE(event->analytics_id);
    for (const auto& package :
         {event->level_pack, event->resource_pack, event->localization, event->banner_pack}) {
      const auto file = _content->Path / "online/events" / package.value().url;
      // The client is told the size beforehand, so it has to be that of the file, to the byte.
      EXPECT_EQ(std::filesystem::file_size(file), package->size);
      EXPECT_LT(package->size, LargestPackage);
    }
    // Has to come before the loading below, which reads the look, banner, texts and levels from
    // what the client has fetched.
    Download(*event);

    const auto look = client->LoadBundleData(event->resource_pack->id);
    ASSERT_TRUE(look);
    EXPECT_TRUE(look->EventIcon && look->EventIconWithBack);
    EXPECT_EQ(look->Awards.size(), event->custom_awards.value().awards.value().size());
    for (const QualityAward& award : look->Awards) EXPECT_TRUE(award.Sprite);
    ASSERT_TRUE(client->LoadBanner(event->banner_pack->id));

    const auto texts = client->LoadLocalization(event->localization->id);
    ASSERT_TRUE(texts);
    EXPECT_EQ(texts->Languages.FilesList.size(), 3u);
    // The quotes around the key keep a longer key that merely contains it from counting as found.
    for (const auto& language : texts->Languages.FilesList)
      for (const LiveOpsLKeys key : engine::EnumValues<LiveOpsLKeys>())
        EXPECT_NE(texts->Languages.Read(language.File)
                      ->find("\"" + std::string(engine::EnumName(key)) + "\""),
                  std::string::npos)
            << language.File << " " << engine::EnumName(key);

    // Each pack has five sequences, LiveOpsSequence and LiveOpsSequence_1 to LiveOpsSequence_4,
    // and each has to hold on its own.
    for (const char* player : {"", "_1", "_2", "_3", "_4"}) {
      SCOPED_TRACE(player);
      const auto sequence = engine::FromJson<LiveOpsSequence>(
          client->LoadQpkString("LiveOpsSequence" + std::string(player),
                                {LiveOpsResourceType::LevelsPack, event->level_pack->id}));
      ASSERT_TRUE(sequence);
      CheckSequence(*sequence, *event);
    }
    for (const auto& award : *event->custom_awards->awards)
      EXPECT_TRUE(awards.insert(award.id).second) << "it was won before";
    client->UnloadResources();
  }
  // The second half has the same levels and texts again.
  EXPECT_EQ(std::ranges::count(downloaded, LiveOpsResourceType::LevelsPack, &PackId::Type), 3);
  EXPECT_EQ(std::ranges::count(downloaded, LiveOpsResourceType::Localization, &PackId::Type), 12);
}

// The answer about awards as it is read from JSON: an entry for each package of pictures, not for
// each award.
struct Catalogue {
  std::vector<awards::AwardsGraphicPackage> content;
  using Described = engine::Fields<&Catalogue::content>;
};

// Whoever looks at his awards years later is still told their pictures.
TEST_F(ServedEventsTest, PicturesOfAwardsAreKnownForGood) {
  const auto ids = [](const LiveOpsEventConfig& event) {
    std::vector<std::string> ids;
    for (const auto& award : *event.custom_awards->awards) ids.push_back(std::to_string(award.id));
    return ids;
  };
  const auto events = Events(Start);
  // Only this award of the first event is asked for, yet the answer must hold its package from the
  // first award on, as the check of the front id below shows.
  const std::string last = ids(events[0]).back();
  engine::Clock::Get().SetWall(Start.AddDays(3000));
  const ContentServer server(_content->Path / "online", 0);
  for (const std::string& home : {std::string("game://"), server.Url()}) {
    std::optional<core::WebRequestResponse> answer;
    // Asks for all awards of the second event, one of the first, and three entries that lead to no
    // package: 4129, x, and 99999999999, which is beyond 32 bits. Those three must neither fail
    // the request nor add to the two packages expected.
    auto& web = client->Owner().Add<core::WebRequestProvider>();
    web.Get(home + "events/api/v1/awards?id=" + core::Joined(ids(events[1]), ",") + "," + last +
                ",4129,x,99999999999",
            {}, [&](const auto& response) { answer = response; });
    Wait([&] { return answer.has_value(); });
    const auto catalogue = engine::FromJson<Catalogue>(answer->GetText());
    ASSERT_TRUE(catalogue) << answer->GetText();
    ASSERT_EQ(catalogue->content.size(), 2u);
    // The first event's package comes first, though its award stands behind the others in the
    // request.
    for (int i = 0; i < 2; ++i) {
      const awards::AwardsGraphicPackage& package = catalogue->content[i];
      EXPECT_EQ(package.url, events[i].custom_awards->url);
      EXPECT_EQ(package.awards.front().id, ids(events[i]).front());
      core::QPKPackageParser pictures;
      ASSERT_TRUE(pictures.Initialize(_content->Path / "online/events" / package.url));
      for (const auto& award : package.awards)
        EXPECT_TRUE(pictures.ResourceBytes(award.name)) << award.name;
    }
  }
}

// Players download again what has changed, and nothing else.
TEST_F(ServedEventsTest, APackageIsNewOnlyWhenItIsAnotherOne) {
  const std::filesystem::path from = folder.Path / "from", to = folder.Path / "to";
  std::filesystem::copy(CAGEGRID_ROOT "/content/online/events", from,
                        std::filesystem::copy_options::recursive);
  // A plan with one look is enough here, as only the map's levels and the valley's look and banner
  // are followed.
  engine::WriteWhole(from / "plans.json", std::string_view(R"({"2026-12-14": ["valley"]})"));
  engine::Clock::Get().SetWall(Start.AddDays(365));
  // Each call moves the clock by a minute before it makes the packages, so one wrongly taken as
  // new would show a later time.
  const auto versions = [&] {
    engine::Clock::Get().Advance(60);
    online_content::MakeEvents(from, to);
    struct Known {
      std::string Levels, Look, Banner;
      bool operator==(const Known&) const = default;
    };
    const auto all = engine::Json::Parse(engine::ReadText(to / "versions.json").value_or(""));
    const auto since = [&](const char* name) {
      return *all.value().Find(name)->Find("since")->As<std::string>();
    };
    return Known{since("levels/map"), since("look/valley"), since("banner/valley")};
  };
  const auto first = versions();
  EXPECT_EQ(versions(), first);
  // A screen belongs to the look, so the levels and the banner have to keep their times.
  engine::WriteWhole(from / "screens/map/hill.xml", std::string_view("<node/>"));
  const auto second = versions();
  EXPECT_GT(second.Look, first.Look);
  EXPECT_EQ(second.Levels, first.Levels);
  EXPECT_EQ(second.Banner, first.Banner);

  // Another machine builds the same release.
  std::filesystem::copy(to / "versions.json", from / "versions.json",
                        std::filesystem::copy_options::overwrite_existing);
  // With the target gone, the only times left to go by are those copied to the sources, and they
  // must win over the present time.
  std::filesystem::remove_all(to);
  EXPECT_EQ(versions(), second);
}

// Else every build would count them as new, and players would download them again.
TEST_F(ServedEventsTest, TheSourcesKnowSinceWhenPackagesAreAsTheyAre) {
  // This one was made by the build, the one below is kept with the sources.
  const std::string made = engine::Folders::For({}).Content / "online/events/versions.json";
  const std::string known = CAGEGRID_ROOT "/content/online/events/versions.json";
  EXPECT_EQ(engine::ReadText(made).value(), engine::ReadText(known).value())
      << "Packages have changed. When nothing else will: cp " << made << " " << known;
}

}  // namespace
}  // namespace content_server

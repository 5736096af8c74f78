/*
 * Runs DailyChallengeCacheManager against real files and the fixture's stored preferences. A pack
 * is either saved at once under its month's key, or staged beside it under key and version until
 * ApplyPackagesUpdate puts it in place. The tests look at the file names in the folder and at the
 * text a reader gets. The record of the packs lies apart from the files, so several tests spoil
 * one of the two and see what the cache makes of it.
 */
#include "daily_challenge/content/daily_challenge_cache_manager.h"

#include "daily_challenge/content/daily_challenge_qpk_resource_manager.h"
#include "daily_challenge/content/qpk_resource_manager.h"
#include "daily_challenge/content/test_content_service.h"

namespace daily_challenge {
namespace {

class PackCacheTest : public ContentServiceTest {
 protected:
  static DailyChallengeContent Month(const char* updatedAt, const char* key = "5_2026") {
    return {.date = key, .dc_path = "pack", .updated_at = updatedAt, .award_asset_id = "cup"};
  }
  std::string Levels(const std::string& month = "5_2026") {
    const DailyChallengeCacheManager cache(provider);  // as after a restart
    return DailyChallengeQpkResourceManager(cache).GetResourceString(month, "levels");
  }
  // The set puts the names in order, as a directory lists them in no certain order. A space
  // follows each name, so an empty folder gives an empty text.
  std::string Files() {
    std::set<std::string> names;
    for (const auto& file : std::filesystem::directory_iterator(packs))
      names.insert(file.path().filename());
    std::string files;
    for (const std::string& name : names) files += name + " ";
    return files;
  }

  const std::filesystem::path packs = folder.Path / "Orvane/com.orvane.dailychallenge";
};

TEST_F(PackCacheTest, ANewerPackWaitsForItsTurn) {
  DailyChallengeCacheManager cache(provider);
  EXPECT_FALSE(cache.IsPackExist("5_2026"));
  ASSERT_TRUE(cache.SaveToCache(Month("1"), Pack("old")));
  ASSERT_TRUE(cache.AddToUpdate(Month("2026-05-02T10:00 ../ü\\"), Pack("new")));
  // A version may hold signs that don't suit a file name: the colon, the blank, the slash, the
  // backslash and both bytes of ü each become an underscore, while the dots stay.
  EXPECT_EQ(Files(), "5_2026 5_2026_2026-05-02T10_00_..____ ");
  EXPECT_EQ(Levels(), "old");

  DailyChallengeCacheManager later(provider);
  later.ApplyPackagesUpdate();
  EXPECT_EQ(Levels(), "new");
  EXPECT_EQ(Files(), "5_2026 ");
  EXPECT_EQ(later.GetVersion("5_2026"), "2026-05-02T10:00 ../ü\\");
  EXPECT_EQ(later.Data().DailyChallengeContents.at("5_2026").award_asset_id, "cup");
  EXPECT_TRUE(later.Data().PacksToUpdates.empty());
}

TEST_F(PackCacheTest, APackStaysOpenUntilItIsReleased) {
  DailyChallengeCacheManager cache(provider);
  QPKResourceManager packs(cache);
  EXPECT_THROW(packs.GetResourceBytes("5_2026", "levels"), std::runtime_error);
  EXPECT_THROW(packs.GetResourceBytes("../5_2026", "levels"), std::runtime_error);
  cache.SaveToCache(Month("1"), Pack("old"));
  EXPECT_EQ(packs.GetResourceString("5_2026", "levels"), "old");
  // A missing pack throws, but a missing asset in a pack that is there gives nothing.
  EXPECT_FALSE(packs.GetResourceBytes("5_2026", "cups"));
  cache.AddToUpdate(Month("2"), Pack("new"));
  cache.ApplyPackagesUpdate();
  EXPECT_EQ(packs.GetResourceString("5_2026", "levels"), "old");
  packs.ReleaseResource("5_2026");
  EXPECT_EQ(packs.GetResourceString("5_2026", "levels"), "new");
}

TEST_F(PackCacheTest, WhatHasGoneFromTheDiskIsNotThere) {
  DailyChallengeCacheManager cache(provider);
  cache.SaveToCache(Month("1"), Pack("old"));
  cache.AddToUpdate(Month("2"), Pack("new"));
  // The staged file vanishes while the record still names it. Applying then drops the entry and
  // leaves the old pack with version 1.
  std::filesystem::remove(packs / "5_2026_2");
  cache.ApplyPackagesUpdate();
  EXPECT_EQ(Levels(), "old");
  EXPECT_EQ(cache.GetVersion("5_2026"), "1");
  EXPECT_TRUE(cache.Data().PacksToUpdates.empty());

  engine::WriteWhole(packs / "5_2026", std::string_view("damaged"));
  EXPECT_EQ(Levels(), "");
  std::filesystem::remove(packs / "5_2026");
  EXPECT_EQ(Levels(), "");
  EXPECT_FALSE(cache.IsPackExist("5_2026"));
  // The record still has the month though its file is gone: IsPackContentExist goes by the record,
  // while IsPackExist needs the file too.
  EXPECT_TRUE(cache.IsPackContentExist("5_2026"));
}

// The record lies in a file that anybody can write.
TEST_F(PackCacheTest, NoStoredNameLeadsOutOfItsFolder) {
  const auto outside = folder.Path / "Orvane/save";
  const std::string absolute = outside.string();
  // Seen from the packs' folder, all three lead to the same file: one step up, a full path that
  // replaces the folder when joined, and a subfolder and back.
  for (const std::string& name : {std::string("../save"), absolute, std::string("x/../../save")}) {
    engine::WriteWhole(outside, std::string_view("mine"));
    DailyChallengeCacheManager::CacheManagerData data;
    data.DailyChallengeContents[name] = Month("1", name.c_str());
    // The bad name is tried first as the place to put a pack, then as the place to take one from.
    data.PacksToUpdates[name] = {.OriginalPackPath = name, .CurrentPackPath = "staged"};
    data.PacksToUpdates["6_2026"] = {.OriginalPackPath = "6_2026", .CurrentPackPath = name};
    provider.SetValue("DailyChallengeCacheManager.Data", data);
    engine::WriteWhole(packs / "staged", Pack("bad"));

    DailyChallengeCacheManager cache(provider);
    EXPECT_FALSE(cache.IsPackExist(name));
    EXPECT_FALSE(cache.SaveToCache(Month("1", name.c_str()), Pack("bad")));
    cache.ApplyPackagesUpdate();
    EXPECT_EQ(engine::ReadText(outside), "mine") << name;
    EXPECT_EQ(Files(), "staged ") << name;

    provider.SetValue("DailyChallengeCacheManager.Data", data);
    DailyChallengeCacheManager::RemoveAllCache(provider);
    EXPECT_EQ(engine::ReadText(outside), "mine") << name;
  }
}

TEST_F(PackCacheTest, MonthsThatNobodyNeedsGo) {
  DailyChallengeCacheManager cache(provider);
  for (const char* month : {"4_2026", "5_2026"}) {
    cache.SaveToCache(Month("1", month), Pack(month));
    cache.AddToUpdate(Month("2", month), Pack(month));
  }
  // The argument lists the months to keep: 4_2026 loses both its pack and its staged one.
  cache.RemoveUnusedCache({"5_2026"});
  EXPECT_EQ(Files(), "5_2026 5_2026_2 ");
  DailyChallengeCacheManager::RemoveAllCache(provider);
  EXPECT_EQ(Files(), "");
  EXPECT_FALSE(DailyChallengeCacheManager(provider).IsPackContentExist("5_2026"));
}

TEST_F(PackCacheTest, ADiskThatRefusesLeavesAllAsItWas) {
  DailyChallengeCacheManager cache(provider);
  cache.SaveToCache(Month("1"), Pack("old"));
  std::filesystem::create_directories(packs / "5_2026_2.new");  // nothing can be written there
  EXPECT_FALSE(cache.AddToUpdate(Month("2"), Pack("new")));
  EXPECT_EQ(Events("dc_error"), R"({"type":"os","message":"2:5_2026_2"})");
  cache.ApplyPackagesUpdate();
  EXPECT_EQ(Levels(), "old");

  // The file 5_2026 is still on disk, but with an unreadable record the month does not count as
  // there.
  preferences.SetText("DailyChallengeCacheManager.Data", "{damaged");
  EXPECT_FALSE(DailyChallengeCacheManager(provider).IsPackExist("5_2026"));
}

}  // namespace
}  // namespace daily_challenge

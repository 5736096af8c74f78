/*
 * Sets up a StatsManager with a held clock, a folder of its own and substitutes for the network
 * and the configuration, so that tests can play several days at once. A test changes the settings
 * first if it needs to, calls Begin, gives finished games to the manager and moves the clock with
 * NextDay. The storage belongs to the fixture and outlives the manager, so a second Begin acts as
 * a restart of the game.
 */
#pragma once
// For tests: the statistics as they run in the game. It is noon on the 19th of May 2026.
#include <gtest/gtest.h>

#include "core/storage/prefs_data_provider.h"
#include "engine/base/clock.h"
#include "engine/device/folders.h"
#include "engine/device/test_folder.h"
#include "engine/scene/node.h"
#include "engine/scene/world.h"
#include "services/bridge/recorded_plugin.h"
#include "services/session/lumo_app_controller.h"
#include "stats/record/stats_manager.h"

namespace stats {

class StatisticsTest : public testing::Test, public engine::Trackable {
 protected:
  StatisticsTest() {
    engine::Clock::Get().Hold(engine::DateTime::FromParts(2026, 5, 19, 12));
    // The member folders copied the earlier paths before this body runs, so the destructor can put
    // them back.
    engine::Folders::Get().Persistent = folder.Path;
    settings.StreakSources = {StatsGameType::Classic};
    server.RequestDelays = {30, 60};
    app.Initialize();
  }
  ~StatisticsTest() override {
    engine::Folders::Get() = folders;
    engine::Clock::Get().Release();
  }

  // The game begins; what was stored before is there.
  StatsManager& Begin() {
    // The old manager goes before the new collector is made, so two of them never live side by
    // side.
    manager.reset();
    auto& collector = engine::Node::Make("stats", &world.Persistent().Root()).Add<StatsCollector>();
    manager.emplace(
        StatsManager::InitializationData{app, provider, web, config, &server, collector}, settings);
    return *manager;
  }

  // Result is left at its default; Loss and DailyWin start from this game and change only what
  // differs. The timestamp is the held time, so a later game needs NextDay first.
  static ClientEventGameFinish Win(int difficulty = 0, std::optional<std::uint32_t> score = {},
                                   std::optional<std::uint32_t> ms = {}, int mistakes = 0) {
    ClientEventGameFinish game;
    game.Timestamp = engine::Clock::Get().Now();
    game.LevelID = "57";
    game.Difficulty = static_cast<std::uint8_t>(difficulty);
    game.Score = score;
    game.GameTimeMs = ms;
    game.Mistakes = mistakes;
    return game;
  }
  static ClientEventGameFinish Loss() {
    ClientEventGameFinish game = Win();
    game.Result = ResultType::Lose;
    return game;
  }
  static ClientEventGameFinish DailyWin() {
    ClientEventGameFinish game = Win();
    game.GameType = StatsGameType::DC;
    game.DcDate = game.Timestamp.Date();
    return game;
  }
  // Counted in seconds, so the hour stays the same.
  static void NextDay(int days = 1) { engine::Clock::Get().Advance(days * 86'400); }

  // Requests that nobody answers, until the test does.
  struct Web : core::IWebRequestProvider {
    struct Sent {
      std::string Url, Body;
      Callback Answer;
    };
    std::vector<Sent> Requests;
    int Aborted = 0;
    std::shared_ptr<core::WebRequest> Request(engine::HttpMethod, std::string url,
                                              core::WebRequestOptions options,
                                              Callback callback) override {
      // The body is copied, as the test looks at it after the call. options.Data has to be set,
      // since it is read here.
      Requests.push_back({url, {options.Data->begin(), options.Data->end()}, callback});
      // Ids count from 1, in the order of Requests.
      return std::make_shared<core::WebRequest>(Requests.size(), url);
    }
    // Only counted: Answer is not called, and the request stays in Requests.
    void Abort(std::int64_t) override { ++Aborted; }
    void AbortAll() override {}
  };
  struct App : services::LumoAppController {
    std::string Kuid() const override { return "player"; }
    std::string Kaid() const override { return "game"; }
  };
  struct Config : services::IConfigController {
    int ResetMarker = 0;
    // Any key is answered with the same number, so value must point to an int.
    bool Read(std::string_view, void* value, const engine::TypeInfo&) const override {
      *static_cast<int*>(value) = ResetMarker;
      return true;
    }
  };
  // The events of that name since the last question.
  int Reported(const std::string& name) {
    // Counted events are removed, so the next question starts from none; other calls stay. The
    // space after the name keeps "win" from matching "win_rate".
    auto& calls = plugins[services::AndroidModule::Analytics].Calls;
    return static_cast<int>(std::erase_if(calls, [&](const std::string& call) {
      return call.starts_with("AnalyticsSendEvent " + name + " ");
    }));
  }

  engine::TestFolder folder;
  engine::Folders folders = engine::Folders::Get();
  engine::World world;
  services::RecordedPlugins plugins;
  core::JsonProvider json;
  engine::Preferences preferences;
  core::PrefsDataProvider provider{&json, preferences};
  App app;
  core::BaseServerLink server;
  Web web;
  Config config;
  StatsSettings settings;
  // Declared last and so destroyed first, while all that it was given still lives.
  std::optional<StatsManager> manager;
};

}  // namespace stats

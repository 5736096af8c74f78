#pragma once
#include "ui/windows/windows.h"

namespace stats {

struct StatsOverallScreenSettings {
  bool IsModal = false;  // over the win screen
};

// The player's statistics on one page, for each kind of game and each period.
class StatsOverallScreenVc : public ui::AbstractWindowViewController,
                             public ui::IOpen<StatsOverallScreenSettings> {
 public:
  std::string ScreenId() const override { return "stats_overall"; }
  void Open(StatsOverallScreenSettings settings) override { _settings = settings; }

 private:
  void OnSubscribe() override {
    BackBy([this] { _manager->Back(); });
  }

  StatsOverallScreenSettings _settings;

 public:
  using Described = engine::Extends<AbstractWindowViewController>;
};
inline const bool StatsOverallScreenVcKnown = engine::Know<StatsOverallScreenVc>();

}  // namespace stats

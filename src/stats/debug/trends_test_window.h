#pragma once
#include "core/storage/prefs_data_provider.h"
#include "stats/debug/trends_test_views.h"
#include "stats/trends/trend_provider_composite.h"
#include "ui/windows/windows.h"

namespace stats {

// For developers: what is said of a win with these numbers, on this day. It counts wins and losses
// of its own; only averages are those of the player.
class TrendsTestWindow : public ui::AbstractWindowViewController {
 public:
  std::string ScreenId() const override { return "trends_test"; }

 private:
  void OnInit() override;
  void OnSubscribe() override;
  void Play(bool isWon);

  engine::Ref<TrendsTestDateView> _date;
  engine::Ref<TrendsTestScoreView> _score;
  engine::Ref<TrendsTestMistakesView> _mistakes;
  engine::Ref<TrendsTestTimeView> _time;
  engine::Ref<TrendsTestTrendView> _trend;
  engine::Ref<engine::Button> _winButton, _loseButton, _backButton;

  engine::Preferences _memory;
  std::unique_ptr<core::IDataProvider> _data;
  TrendsSettings _settings;
  std::unique_ptr<TrendProviderComposite> _trends;

 public:
  using Described = engine::Extends<AbstractWindowViewController, &TrendsTestWindow::_date,
                                    &TrendsTestWindow::_score, &TrendsTestWindow::_mistakes,
                                    &TrendsTestWindow::_time, &TrendsTestWindow::_trend,
                                    &TrendsTestWindow::_winButton, &TrendsTestWindow::_loseButton,
                                    &TrendsTestWindow::_backButton>;
};
inline const bool TrendsTestWindowKnown = engine::Know<TrendsTestWindow>();

}  // namespace stats

/*
 * Plays a made-up level against a trend provider of the window's own and shows what it would say.
 * OnInit builds that provider over _memory, so its counts stay apart from the game's stored data,
 * while the statistics and translations are the game's own services. A click on a button sends the
 * events of a level through Play, with the numbers that the rows hold at that moment.
 */
#include "stats/debug/trends_test_window.h"

#include "core/container/project_context.h"
#include "stats/debug/debug_string_extension.h"

namespace stats {

using core::Service;

void TrendsTestWindow::OnInit() {
  _data = std::make_unique<core::PrefsDataProvider>(&Service<core::IJsonProvider>(), _memory);
  _settings = TrendsSettings::Load();
  // Made last, since it is given the data provider, the settings and the date row's provider.
  _trends = std::make_unique<TrendProviderComposite>(*_data, Service<puzzle::IStatisticsProvider>(),
                                                     Service<ui::LocalizationController>(),
                                                     _settings, _date->Dates());
}

void TrendsTestWindow::OnSubscribe() {
  BackBy(_backButton);
  _winButton->Clicked.Add(WhileSubscribed(), [this] { Play(true); });
  _loseButton->Clicked.Add(WhileSubscribed(), [this] { Play(false); });
}

// As the game tells of a level.
void TrendsTestWindow::Play(bool isWon) {
  constexpr auto Type = puzzle::GameType::Default;
  constexpr auto Mode = puzzle::GameMode::Killer;
  constexpr auto Difficulty = puzzle::LevelDifficulty::Medium;
  const auto tell = [this](TrendDataType type, auto value) {
    _trends->OnEvent({type, Type, Mode, Difficulty, value});
  };
  tell(TrendDataType::StartGame, true);
  tell(TrendDataType::Win, isWon);
  // A lost level ends here: its score, mistakes and time are not told, and no trend is asked for.
  if (!isWon) return _trend->Init(DebugStringExtension::Red("Lost"));
  tell(TrendDataType::ScorePoints, _score->Value());
  tell(TrendDataType::Mistakes, _mistakes->Value());
  tell(TrendDataType::GameTime, static_cast<float>(_time->Value()));

  const auto trend = _trends->TryGetCurrentTrend(Type, Mode, Difficulty);
  if (!trend) return _trend->Init(DebugStringExtension::Red("Nothing to say"));
  _trends->SetLastSelectedTrend(Type, Mode, Difficulty, trend->TrendType);
  _trend->Init(DebugStringExtension::Green(trend->AnalyticsId) + "\n" + trend->Description);
}

}  // namespace stats

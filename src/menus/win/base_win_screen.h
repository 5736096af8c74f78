#pragma once
#include "menus/contract/win_screen.h"
#include "menus/win/win_screen_view.h"
#include "ui/windows/abstract_window_controller.h"

namespace menus {

// What both win screens do: show the board and the widgets, and lead to all statistics.
class BaseWinScreen : public ui::AbstractWindowController<WinScreenView>,
                      public ui::IOpen<WinScreenSettings> {
 public:
  void Open(WinScreenSettings settings) override;

 protected:
  // Texts and colours.
  virtual void SetupView() = 0;
  virtual void OnNext() = 0;
  virtual void OnMain() {}
  virtual void ReportStatistics() = 0;

  void OnShow(bool playAnimation, ui::Action onComplete) override;
  void AfterShow() override;
  void OnSubscribe() override;
  void OnUnsubscribe() override;
  void OnHide(bool playAnimation, ui::Action onComplete) override;

  const WinScreenSettings& Settings() const { return _settings; }
  // What was special about this game. It stands below the title, unless the date of a day's level
  // does, or the ground has an event's own colours: then it is on the card.
  const std::string& Trend() const { return _trend; }
  bool IsTrendOnCard() const;
  puzzle::GameType LevelType() const {
    return _settings.GameMode == puzzle::GameMode::MathPuzzle
               ? puzzle::GameType::MathPuzzle
               : ToGameType(_settings.LevelMetaInfo.get());
  }
  // The templates of the widgets below the board. A math puzzle has no room for any.
  std::optional<std::vector<std::string>> WidgetTemplates() const;

  // Leads to the start screen, or to what lies over it.
  void GoToMenu(const std::string& from, std::function<void()> whenCovered = {});

 private:
  std::string FindTrend() const;
  void TellWhatFollows();
  void OpenStatistics();

  WinScreenSettings _settings;
  std::string _trend;
};

}  // namespace menus

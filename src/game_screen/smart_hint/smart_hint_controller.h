#pragma once
#include "board/contract/board_controller.h"
#include "game_screen/smart_hint/i_smart_hint_view.h"
#include "game_screen/smart_hint/smart_hint_promo.h"
#include "game_screen/smart_hint/smart_hint_provider.h"
#include "game_screen/smart_hint/smart_hint_solutions_provider.h"

namespace game_screen {

// Hints that teach: it has the next step found and explained, leads through the pages, and does on
// the board what the last one says.
class SmartHintController : public engine::Trackable {
 public:
  SmartHintController(SmartHintSolutionsProvider solutions, core::IDataProvider& dataProvider,
                      app::IApplicationFocusObserver& focus);

  // What shows the hints, before the first level. The same again, or another one, when the window
  // has been turned: a hint goes on there.
  void SetView(ISmartHintView& view);
  // A level begins.
  void Init(puzzle::IBoardModel& board, board::IBoardView& boardView, puzzle::GameType gameType);

  // Whether a hint on this board explains something. If not, it fills the selected cell.
  bool IsAvailable() const;
  // Shows the next step. False: there is none.
  bool ActivateHint();
  // The same for any step. One that can't be explained gives way to the player's choice of a cell.
  bool ShowSolution(const SmartHintSolution& solution);
  // How the last step was found, also when it is over.
  HintSolution ActiveType() const { return _solution.Type; }

  void OnClickBack();
  void OnClickNext();  // from the last page it goes to the board

  engine::Event<> OnClose;            // a hint has gone
  engine::Event<> OnPromoBubbleShow;  // the bubble is about to come: make room

 private:
  bool IsShown() const { return !_steps.empty(); }
  void ActivateView(bool anim);
  void ShowStep(int num, int dir);
  void OnClickField(puzzle::GridPoint cell);
  void Apply();
  void ApplySolutionNum(puzzle::GridPoint coord, int num);
  void Close();
  void Finish();
  bool TryShowBubble();
  void SendNavi(const char* event) const;

  const SmartHintSolutionsProvider _solutionsProvider;
  SmartHintProvider _provider;
  SmartHintPromo _promo;

  engine::Ref<ISmartHintView> _view;
  engine::Ref<puzzle::IBoardModel> _board;
  engine::Ref<board::IBoardView> _boardView;
  puzzle::GameType _gameType = puzzle::GameType::Default;

  SmartHintSolution _solution;
  std::vector<ExplanationStep> _steps;  // while it is shown
  int _currStep = 0;
  bool _isOpen = false;  // also while it leaves
};

}  // namespace game_screen

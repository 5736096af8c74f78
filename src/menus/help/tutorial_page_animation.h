#pragma once
#include "engine/ui/canvas_group.h"
#include "menus/help/tutorial_board.h"

namespace menus {

// Something that happens while a page is played.
struct TutorialStep {
  float at = 0;                     // seconds since its beginning
  std::string cages;                // those that are spoken of from now on
  std::vector<engine::Vec2> cells;  // one, or two corners of a rectangle, for what follows here
  board::CellModifier ground = board::CellModifier::None;
  int digit = 0;
  bool isWrong = false;  // the digit repeats another one
  std::vector<int> notes;
  std::string shows;  // the id of those parts of the words that come now

  struct Area {
    puzzle::GridPoint From, To;
  };
  Area Corners() const;  // without cells there is nothing between them

  using Described =
      engine::Fields<&TutorialStep::at, &TutorialStep::cages, &TutorialStep::cells,
                     &TutorialStep::ground, &TutorialStep::digit, &TutorialStep::isWrong,
                     &TutorialStep::notes, &TutorialStep::shows>;
};

// Plays a rule on a board, once, and leaves it as it is then. What comes among the words meanwhile
// is a canvas group there; it takes the colour of the cells that come with it.
class TutorialPageAnimation : public engine::Component {
 public:
  void SetWords(engine::Node& words) { _words = &words; }

  bool IsFinished() const { return _isFinished; }
  void Play();
  void Stop() { _sequence.Kill(); }
  void Reset();
  void Finish();  // everything has happened

  void OnCreate() override;

 private:
  void Take(const TutorialStep& step, bool isPlayed);
  static void Write(const TutorialStep& step, board::KillerCell& cell, bool isPlayed);
  std::vector<engine::CanvasGroup*> PartsOf(const TutorialStep& step) const;

  engine::Ref<TutorialBoard> _board;
  std::vector<TutorialStep> steps;
  engine::Ref<engine::Node> _words;
  engine::Sequence _sequence;
  bool _isFinished = false;

 public:
  using Described = engine::Fields<&TutorialPageAnimation::_board, &TutorialPageAnimation::steps>;
};
inline const bool TutorialPageAnimationKnown = engine::Know<TutorialPageAnimation>();

}  // namespace menus

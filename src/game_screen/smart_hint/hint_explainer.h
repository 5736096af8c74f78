#pragma once
#include "game_screen/smart_hint/explanation_step.h"

namespace game_screen {

// Puts a step that was found into words and pictures, page by page.
class HintExplainer {
 public:
  explicit HintExplainer(const SmartHintSolution& solution);

  // None when the step lacks something that has to be shown.
  const std::vector<ExplanationStep>& Steps() const { return _steps; }

 private:
  using HighlightType = ExplanationStep::HighlightType;
  using enum HighlightType;
  using enum SolutionColors;

  void LastFreeCell();
  void LastRemainingCell();
  void LastPossibleNumber();
  void ObviousSingles();
  void HiddenSingles();
  void FreeCell();
  void IncorrectNumbers();
  void Notes();
  void PairsAndTriples();

  // Begins a page, with the step's own numbers or others in its text.
  void Say(const std::string& key, ZoneType modifier = ZoneType::NONE);
  void Say(const std::string& key, ZoneType modifier, const std::vector<int>& numbers);

  // What the page shows. Zones are those around the step's own cell.
  void MarkZone(HighlightType type, ZoneType zone, int param = 0);
  void Mark(HighlightType type, puzzle::GridPoint cell, SolutionColors color, int param = 0,
            int param2 = 0);
  void MarkFrame(ZoneType zone, int param);        // its ground and its border
  void MarkSolution();                             // the digit to place
  void MarkAreas();                                // the interesting cells
  void MarkTargets(int param);                     // the same, with their digits
  void MarkReasons(int zoneParam, int cellParam);  // and what they keep the digit out of
  void MarkSharedNotes(bool isLast);

  const SmartHintSolution& _found;
  const std::string _prefix;
  std::vector<ExplanationStep> _steps;
};

}  // namespace game_screen

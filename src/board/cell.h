#pragma once
#include <memory>

#include "board/cell_config.h"
#include "board/cell_modifier.h"
#include "board/edits_view.h"
#include "board/highlight_params.h"
#include "engine/scene/template_component.h"
#include "engine/scene/tween.h"
#include "engine/ui/graphics/text.h"
#include "puzzle/contract/puzzle_types.h"
#include "ui/themes/palette.h"

namespace board {

// One cell of a board as it is seen: its ground, its digit or notes, and what flashes over it. It
// keeps nothing of the game but what it shows.
class Cell : public engine::Component {
 public:
  // Makes it an empty cell of a board with so many numbers, whatever it was before.
  virtual void Initialize(int maxValue, const CellConfig& config, const ui::IPalette& palette);
  // Rounds the corner on this side, where the board's own corner is: (-1, 1) is the upper left.
  void SetCorner(engine::Vec2 side, float radius);

  // A digit takes the place of all notes; 0 is none.
  int Number() const { return _number; }
  void SetNumber(int number);
  // What is thought of the digit. Without one it is empty, whatever is set.
  puzzle::CellState State() const { return _state; }
  void SetState(puzzle::CellState state);
  CellModifier Modifier() const { return _modifier; }
  void SetModifier(CellModifier modifier);
  // The same, but the ground comes slowly. Answers the colour that it will have.
  engine::Color FadeModifier(CellModifier modifier, float seconds, float delay = 0);

  // Notes as a mask: bit n for note n.
  int Edits() const { return _edits->Visible(); }
  void ChangeEdits(int mask);
  void AddEdit(int number) { ChangeEdits(Edits() | 1 << number); }
  void RemoveEdit(int number) { ChangeEdits(Edits() & ~(1 << number)); }
  void HighlightEdit(int number);   // makes one note stand out, or none with 0
  void HighlightEdits(int mask);    // the same for several
  void SetEditsDisc(bool isShown);  // below those that stand out

  // A wash that comes after a delay, and goes in half the time.
  void Animate(float time, float timeout, bool isFinishAnimation);
  void AnimateRepeatNumbers();
  void StopAnimation();
  // A digit that a hint has placed grows into its place.
  void AnimateHint();
  void ResetAnimationHint();

  // While the game is paused nobody may go on thinking.
  virtual void HideCell();
  virtual void ShowCell();
  bool IsHidden() const { return _isHidden; }

  virtual void ChangeTheme(const ui::IPalette& palette);
  // Shows something in an explanation. Afterwards it must be told again what it holds.
  void CustomizeCell(const HighlightParams& params);

  void OnDraw(engine::Painter& painter) override;
  void OnDestroy() override { StopAnimation(); }

 protected:
  // What marks equal numbers.
  virtual engine::Color NumberSelectedColor() const;
  // Chooses the ground for the modifier.
  virtual void OnModifierUpdate();
  // What lies under digit and notes.
  virtual void DrawGround(engine::Painter& painter) const;
  void ShowGround(const engine::Color& color);
  void HideGround();
  void AnimateWithColor(float time, float timeout, const engine::Color& color);
  const ui::IPalette& Palette() const { return *_palette; }

 private:
  void ApplyState();
  void MarkEdits(const EditMarks& marks);
  engine::Tween FadeMarks(float& alpha, float from, float to);
  void Fill(engine::Painter& painter, const engine::Color& color) const;

  engine::Ref<engine::Text> _text;
  float repeatAnimationTime = 0.4f;

  CellConfig _config;
  const ui::IPalette* _palette = nullptr;
  int _number = 0;
  puzzle::CellState _state = puzzle::CellState::Empty;
  CellModifier _modifier = CellModifier::None;
  std::unique_ptr<EditsView> _edits = std::make_unique<EditsView>();
  bool _isEditsDiscShown = false;
  bool _isHidden = false;
  bool _isAnimationHint = false;
  engine::Vec2 _corner;
  float _cornerRadius = 0;

  engine::Color _ground = engine::Clear;
  engine::Color _flash = engine::Clear;
  engine::Sequence _sequence;
  engine::Tween _groundTween, _digitTween, _comingTween, _removedTween;

 public:
  using Described = engine::Fields<&Cell::_text, &Cell::repeatAnimationTime>;
};
inline const bool CellKnown = engine::Know<Cell>();

}  // namespace board

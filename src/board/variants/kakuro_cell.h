#pragma once
#include "board/cell.h"
#include "board/variants/run_sums.h"

namespace board {

// A cell of a kakuro board. A dark one takes no digit: it shows the sums of runs.
class KakuroCell : public Cell {
 public:
  void Initialize(int maxValue, const CellConfig& config, const ui::IPalette& palette) override;

  // Makes it a dark one.
  void ShowSums(int right, int bottom);

  // Which of its sums the selected cell is part of.
  enum class SelectionType { None, Right, Bottom };
  SelectionType Selection() const { return _selection; }
  void SetSelection(SelectionType selection);

  void OnDraw(engine::Painter& painter) override;

 protected:
  void OnModifierUpdate() override;

 private:
  engine::Sprite rightHalf, bottomHalf;  // of its ground

  std::optional<RunSums> _sums;
  SelectionType _selection = SelectionType::None;

 public:
  using Described = engine::Extends<Cell, &KakuroCell::rightHalf, &KakuroCell::bottomHalf>;
};
inline const bool KakuroCellKnown = engine::Know<KakuroCell>();

}  // namespace board

#pragma once
#include "board/cell.h"

namespace board {

// A cell that may be marked as one for an even digit. The mark tells of a mistake in place of the
// cell's ground.
class EvenOddCell : public Cell {
 public:
  void Initialize(int maxValue, const CellConfig& config, const ui::IPalette& palette) override;
  bool IsEven() const { return _isEven; }
  void SetEven(bool isEven);
  static void DrawMark(engine::Painter& painter, const engine::Rect& cell,
                       const engine::Color& color);

 protected:
  void OnModifierUpdate() override;
  void DrawGround(engine::Painter& painter) const override;

 private:
  bool _isEven = false;
  engine::Color _markColor;

 public:
  using Described = engine::Extends<Cell>;
};
inline const bool EvenOddCellKnown = engine::Know<EvenOddCell>();

}  // namespace board

#pragma once
#include <vector>

#include "board/board_layout.h"
#include "engine/base/color.h"
#include "engine/scene/template_component.h"
#include "engine/scene/tween.h"
#include "ui/windows/device_specific_value.h"

namespace board {

// Draws the lines of a board over its cells: thin ones, bold ones, and the round edge. Their widths
// are canvas units, however large the board is, and always whole pixels.
class BoardLines : public engine::Component {
 public:
  void Show(std::vector<BoardLine> thin, std::vector<BoardLine> bold);
  void SetRadius(float value);
  void SetColors(const engine::Color& thin, const engine::Color& bold, const engine::Color& edge);
  void SetColors(const engine::Color& thin, const engine::Color& bold) {
    SetColors(thin, bold, bold);
  }

  // How many times larger than itself the board is shown.
  void SetBoardScale(float scale);
  float BoldWidth() const { return boldWidth.Value(); }

  // How opaque bold lines and edge are.
  float BoldAlpha() const { return _boldAlpha; }
  void SetBoldAlpha(float alpha);

  void OnDraw(engine::Painter& painter) override;
  // Bold lines and edge alone, for what has to lie below them and over all else. To be drawn in a
  // node with the same place.
  void DrawBold(engine::Painter& painter) const;

 private:
  void DrawLines(engine::Painter& painter, const std::vector<BoardLine>& lines, float width,
                 const engine::Color& color) const;

  ui::DeviceSpecificFloat thinWidth{1, 1.25f, 1.25f};
  ui::DeviceSpecificFloat boldWidth{2, 2.5f, 2.5f};
  ui::DeviceSpecificFloat linenWidth{1.4f, 2, 2};  // of bold lines in another colour than the edge
  float radius = 5;  // of the board's corners, measured in the middle of the edge

  std::vector<BoardLine> _thin, _bold;
  engine::Color _thinColor, _boldColor, _edgeColor;
  float _boardScale = 1;
  float _boldAlpha = 1;

 public:
  using Described = engine::Fields<&BoardLines::thinWidth, &BoardLines::boldWidth,
                                   &BoardLines::linenWidth, &BoardLines::radius>;
};
inline const bool BoardLinesKnown = engine::Know<BoardLines>();

engine::Tween FadeBoldTo(BoardLines& lines, float alpha, float seconds);

}  // namespace board

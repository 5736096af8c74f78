#pragma once
#include <vector>

#include "board/board_explanation.h"
#include "board/board_highlights.h"
#include "board/board_layout.h"
#include "board/board_lines.h"
#include "board/cell.h"
#include "board/cell_touches.h"
#include "board/contract/board_controller.h"
#include "board/game_area_interaction_provider.h"
#include "board/square_zoomed_cell_controller.h"
#include "engine/scene/template.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/input/pointer.h"
#include "game_screen/contract/game_window.h"
#include "puzzle/model/board_model.h"
#include "ui/controls/zoomable_pan.h"
#include "ui/themes/i_theme_manager.h"

namespace board {

// Shows a board: cells and lines, digits and notes, the selection and what it highlights. While it
// is played it stands in the game window's area and is as large as that allows.
class BoardViewBase : public IBoardView, public IBoardViewHighlightable {
 public:
  bool IsInteractive() const override { return _isInteractive; }
  void SetInteractive(bool isInteractive) override { _isInteractive = isInteractive; }
  bool IsPaused() const override { return _isPaused; }
  void SetPaused(bool isPaused) override;
  void MockPauseState(bool isPaused) override { _isPaused = isPaused; }
  void SetNumberFirstInputNumber(std::optional<int> number) override {
    _numberFirstInputNumber = number;
  }

  // Where it stands: the window among the services, unless it is told another one before.
  void SetWindow(game_screen::IGameWindow& window) { _window = &window; }
  void Initialize(puzzle::IBoardModel& model) override;
  void UnInitialize() override;
  float ChangeBoardSize(float zoom) override;

  void SelectCurrentCell() override;
  void ClearSelection(bool changeFlag) override;
  void HighlightSameNumbers(int x, int y, int number) override;
  void HighlightRepeatErrorNumbers(int x, int y, int number) override;
  bool IsHasMistake(int x, int y, int number) const override;
  bool FindRepeatNumbers(int x, int y, int number) override;
  void HighlightCell(int x, int y, const HighlightParams& params) override;
  BoardExplanation& Explanation() override { return *_explanation; }

  void ShowZoom(int x, int y, bool square) override;
  void HideZoom() override { _squareZoomedCell->Hide(); }

  void AnimateBoardAlpha(float boardAlpha, float cellAlpha, float time) override;
  void AnimateFullBoard(puzzle::GridPoint start) override;
  engine::Node& GetCellTransform(int x, int y) override { return CellAt(x, y).Owner(); }

  Cell& CellAt(int x, int y) const { return *_cells[Index(x, y)]; }

  void OnSizeChanged() override;
  void OnFocus(bool) override { _touches.Reset(); }
  void OnEnable() override { _touches.Reset(); }
  void OnDisable() override { _touches.Reset(); }
  void OnDestroy() override { UnInitialize(); }

 protected:
  // What the rules of a mode add -----------------------------------------------------------------
  // The areas around a cell in which no digit may stand twice: its row, its column, and its box or
  // region.
  virtual std::vector<Area> AreasOf(int index) const;
  // How cells are written: everything stands in their middle.
  virtual CellConfig WritingFor(int maxNumber) const { return CellConfig::InMiddle(maxNumber); }
  virtual engine::Color ThinLineColor() const { return engine::Paint::Named("cellLine").Get(); }
  virtual engine::Color BoldLineColor() const {
    return Palette().BoardPalette().CellsColors.Border;
  }
  virtual LevelLines CreateLines(const BoardLayout& layout) const {
    return layout.LinesOf(Config());
  }
  // Whether equal digits are all marked that are wrong, and not just the selected one.
  virtual bool MarksEveryMistake() const { return false; }
  virtual void CreateBoard();
  virtual void ChangeTheme(const ui::IPalette& palette);
  // Shows on all cells how they are highlighted by now.
  virtual void ApplyHighlights();
  // Plays what a change has completed.
  virtual void Animate(const puzzle::CellChangedMeta& meta);

  // A wash that spreads over an area from the cell that has completed it; and the same for the box
  // or region.
  void AnimateArea(const Area& area, puzzle::GridPoint start);
  virtual void AnimateRegion(const Area& region, puzzle::GridPoint start) {
    AnimateArea(region, start);
  }
  // One cell of such a wash, so many cells away from its beginning.
  void AnimateCell(int index, int distance);
  float LongestWash() const;  // seconds
  void StopActiveFieldAnimation();

  const puzzle::IBoardModel& Model() const { return *_model; }
  const puzzle::LevelConfig& Config() const { return _model->Config(); }
  const ui::IPalette& Palette() const { return _themes->CurrentThemePalette(); }
  const std::vector<Cell*>& Cells() const { return _cells; }
  const BoardHighlights& Highlights() const { return _highlights; }
  bool IsCellSelected() const { return _cellSelected; }
  int Index(int x, int y) const { return x + y * Config().Width; }
  bool GetSetting(puzzle::SettingsItemType item) const;

 private:
  using CellChangedMeta = puzzle::CellChangedMeta;

  void SetZoomable(bool isZoomable);
  void OnZoom(float) { FollowZoom(); }
  void OnContentMoved(engine::Vec2) { FollowZoom(); }
  void FollowZoom();
  void ShowWholeBoard();
  void DrawWholeBoard();
  void OnCellChanged(CellChangedMeta& meta);
  void RefreshCell(const CellChangedMeta& meta);
  void OnLocalSettingsChanged(puzzle::SettingsItemType item);
  void OnThemeChanged(const ui::IPalette& palette);
  void UpdateSelection(CellChangedMeta meta);
  void UpdateSelection();
  void ShowNumberWithoutSelection(puzzle::GridPoint changed);
  void SetNumber(int index, int number, puzzle::CellState state);
  void EndExplanation();

  void OnPointerDown(const engine::Pointer* pointer);
  void OnPointerMove(const engine::Pointer* pointer);
  void OnPointerUp(const engine::Pointer* pointer);
  bool HoldsNumber(puzzle::GridPoint cell, int number) const;
  bool MaySlideInto(puzzle::GridPoint cell) const;
  CellTouches::Cell GetCellOrDefault(const engine::Pointer& pointer) const;
  void OnCellClick(CellTouches::Cell cell);

  engine::Ref<engine::Node> _boardScalableContainer;  // what fingers move and zoom, on some boards
  engine::Ref<engine::Node> _zoomableEdge;            // stays where it is meanwhile
  engine::Ref<engine::Node> _boardContainer;          // as large as the board is in its own units
  engine::Ref<engine::Node> _boardGround;             // as large as a board of 9 cells, and scaled
  engine::Ref<engine::Node> _boardShadow;             // of boards that always stand still
  engine::Ref<engine::CanvasGroup> _boardCells;       // holds the cells and nothing else
  engine::Ref<BoardLines> _boardLines;
  engine::Ref<BoardExplanation> _explanation;
  engine::Ref<SquareZoomedCellController> _squareZoomedCell;
  float animTime = 0.3f;        // how long a cell takes in a completed row, box and so on
  float animFinishTime = 0.2f;  // the same when the board is complete
  float delayAnimBetweenCells = 0.1f;
  engine::TemplateRef cellTemplate;

  engine::Ref<game_screen::IGameWindow> _window;
  engine::Ref<GameAreaInteractionProvider> _touchSource;
  engine::Ref<ui::ZoomablePan> _zoomablePan;  // where the board can be zoomed
  engine::Ref<ui::IThemeManager> _themes;
  engine::Ref<puzzle::IBoardModel> _model;

  std::vector<Cell*> _cells;
  BoardLayout _layout;
  std::vector<Area> _regions;  // by their numbers
  BoardHighlights _highlights;
  CellTouches _touches;
  std::optional<int> _numberFirstInputNumber;
  std::optional<int> _slidingNumber;  // what the finger on the board has written
  bool _isInteractive = false;
  bool _isPaused = false;
  bool _cellSelected = false;  // the selection is drawn
  bool _isInit = false;        // the whole board has been drawn once
  bool _isExplained = false;   // cells show something else than the board has

 public:
  using Described = engine::Fields<
      &BoardViewBase::_boardScalableContainer, &BoardViewBase::_zoomableEdge,
      &BoardViewBase::_boardContainer, &BoardViewBase::_boardGround, &BoardViewBase::_boardShadow,
      &BoardViewBase::_boardCells, &BoardViewBase::_boardLines, &BoardViewBase::_explanation,
      &BoardViewBase::_squareZoomedCell, &BoardViewBase::cellTemplate, &BoardViewBase::animTime,
      &BoardViewBase::animFinishTime, &BoardViewBase::delayAnimBetweenCells>;
};

}  // namespace board

/*
 * Connects a level's model with the cells, lines and highlights that show it, and turns touches
 * into clicks on cells. A change in the model is first drawn into its cell and recorded in the
 * highlights, then the selection is worked out again from those digits, and last come the
 * animations. Clicks only go out through `CellClick`; digits come back by way of the model.
 * `Initialize` has to run before the rest, since the layout, the regions and the list of cells are
 * made there.
 */
#include "board/board_view_base.h"

#include <algorithm>
#include <cstdlib>

#include "core/container/project_context.h"
#include "core/util/screen_utils.h"
#include "engine/device/device_profile.h"
#include "engine/draw/clip_area.h"
#include "engine/ui/input/input.h"
#include "ui/sound/playback_controller.h"

namespace board {

using engine::Node;
using engine::Vec2;
using puzzle::CellState;
using puzzle::GridPoint;
using puzzle::SettingsItemType;

// A level's life --------------------------------------------------------------------------------

void BoardViewBase::Initialize(puzzle::IBoardModel& model) {
  // Step 1: connect.
  UnInitialize();
  if (!_themes) _themes = &core::Service<ui::IThemeManager>();
  if (!_window) _window = &core::Service<game_screen::IGameWindow>();
  _model = &model;
  // The handlers of the level before were removed by `UnInitialize` just above, so a board that is
  // initialized again does not hear each event twice.
  _themes->ThemeChanged.Add<&BoardViewBase::OnThemeChanged>(this);
  _touchSource = &_window->GameAreaInteractionProvider();
  _touchSource->PointerDown.Add<&BoardViewBase::OnPointerDown>(this);
  _touchSource->PointerUp.Add<&BoardViewBase::OnPointerUp>(this);
  _touchSource->PointerMove.Add<&BoardViewBase::OnPointerMove>(this);
  model.CellChanged.Add<&BoardViewBase::OnCellChanged>(this);
  model.Data().LocalSettings->Changed.Add<&BoardViewBase::OnLocalSettingsChanged>(this);

  // Step 2: build and draw it. Only then are there a selection and animations.
  CreateBoard();
  ChangeTheme(Palette());
  // This needs the layout from `CreateBoard`. It also gives the scalable container its size,
  // before `SetZoomable` hands that container to the pan.
  ChangeBoardSize(1);
  SetZoomable(Config().MaxNumber > 15 && !core::ScreenUtils::IsTablet());
  DrawWholeBoard();
  // `UpdateSelection` returns at once unless the board is initialized and not paused, so both
  // flags are set before it. Touches are let in last, when all they work on is there.
  _isInit = true;
  _isPaused = false;
  UpdateSelection();
  _isInteractive = true;
}

void BoardViewBase::UnInitialize() {
  if (_touchSource) {
    _touchSource->PointerDown.Remove<&BoardViewBase::OnPointerDown>(this);
    _touchSource->PointerUp.Remove<&BoardViewBase::OnPointerUp>(this);
    _touchSource->PointerMove.Remove<&BoardViewBase::OnPointerMove>(this);
  }
  // Another board may have taken the control over by now.
  if (_zoomablePan && _zoomablePan->Content() == _boardScalableContainer.Get()) {
    _zoomablePan->SetEnabled(false);
    _zoomablePan->SetContent(nullptr);
    _zoomablePan->Zoom.Remove<&BoardViewBase::OnZoom>(this);
    _zoomablePan->ContentMoved.Remove<&BoardViewBase::OnContentMoved>(this);
  }
  if (_squareZoomedCell) HideZoom();
  if (_themes) _themes->ThemeChanged.Remove<&BoardViewBase::OnThemeChanged>(this);
  if (_model) {
    _model->CellChanged.Remove<&BoardViewBase::OnCellChanged>(this);
    _model->Data().LocalSettings->Changed.Remove<&BoardViewBase::OnLocalSettingsChanged>(this);
  }
  // Only the list is emptied. The cells' nodes stay below their parent, where `CreateBoard` finds
  // them again, and it appends to this list, so it has to start empty.
  _cells.clear();
  _isInteractive = false;
  _isInit = false;
}

void BoardViewBase::CreateBoard() {
  const puzzle::LevelConfig& config = Config();
  const CellConfig cellConfig = WritingFor(config.MaxNumber);

  // Cells of the level before are used again.
  Node& parent = _boardCells->Owner();
  while (int(parent.Children().size()) > config.CellCount()) parent.Children().back()->Destroy();
  // Used cells go in first and in the order of the children, new ones behind them. From 81 cells
  // to 36, the last 45 are destroyed and none is made; from 36 to 81, 45 are added.
  for (Node* used : parent.Children()) _cells.push_back(used->Get<Cell>());
  while (int(_cells.size()) < config.CellCount())
    _cells.push_back(cellTemplate.Get()->Instantiate<Cell>(&parent));

  _layout = BoardLayout({config.Width, config.Height}, _cells[0]->Owner().Size());
  _regions = config.Regions();
  // A new object also forgets the digits, marks and selection of the level before. It asks this
  // board for areas whenever it needs them, and so reads `_regions`, which is set just above.
  _highlights = BoardHighlights(
      config.Width, config.Height, [this](int index) { return AreasOf(index); },
      MarksEveryMistake());
  _boardContainer->SetSizeDelta(_layout.Size());
  _boardCells->SetAlpha(1);
  // The ground is laid out as if the board had nine cells and then scaled to its real size, so
  // that its corners shrink or grow with it. With cells of the usual size, a 6 by 6 board has a
  // unit of 2/3.
  _boardGround->SetSizeDelta(_layout.Size() / _layout.Unit());
  _boardGround->SetScale(_layout.Unit());
  _boardLines->SetRadius(_layout.Radius());
  const LevelLines lines = CreateLines(_layout);
  _boardLines->Show(lines.Thin, lines.Bold);
  for (int index = 0; index < config.CellCount(); ++index) {
    const GridPoint place = _model->GetInverseFlattenIndex(index);
    Cell& cell = *_cells[index];
    cell.Owner().Id = "cell_" + std::to_string(place.x) + "_" + std::to_string(place.y);
    cell.Owner().SetPosition(_layout.PlaceOf(place));
    cell.Initialize(config.MaxNumber, cellConfig, Palette());
    cell.SetCorner(_layout.CornerOf(place), _layout.Radius());
  }
}

void BoardViewBase::DrawWholeBoard() {
  // The event type `None` redraws a cell from the model without the animation of a hint.
  for (int index = 0; index < Config().CellCount(); ++index)
    RefreshCell({_model->GetInverseFlattenIndex(index), CellChangedMeta::EventType::None});
}

// Size and place --------------------------------------------------------------------------------

// Where cells are too small to be hit, the board can be enlarged and moved behind its edge.
void BoardViewBase::SetZoomable(bool isZoomable) {
  // New touches, place and scale: a board that was enlarged and moved in the level before starts
  // whole again.
  _touches = CellTouches(isZoomable);
  _boardScalableContainer->SetPosition({});
  _boardScalableContainer->SetScale(1);
  _zoomableEdge->SetActive(isZoomable);
  _boardShadow->SetActive(!isZoomable);
  FollowZoom();
  // The pan stays null on a board that cannot be enlarged, and the other methods take that as the
  // sign that there is nothing to scroll or zoom.
  _zoomablePan = isZoomable ? _window->ZoomablePan() : nullptr;
  if (!_zoomablePan) return;
  _zoomablePan->SetContent(_boardScalableContainer.Get());
  _zoomablePan->SetEnabled(true);
  _zoomablePan->Zoom.Add<&BoardViewBase::OnZoom>(this);
  _zoomablePan->ContentMoved.Add<&BoardViewBase::OnContentMoved>(this);
}

void BoardViewBase::FollowZoom() {
  const float zoom = _boardScalableContainer->Scale().X;
  _squareZoomedCell->Follow(zoom);
  // The edge of a whole board may be a pixel wider than its place.
  _boardScalableContainer->Parent()->Get<engine::ClipArea>()->SetEnabled(zoom > 1);
}

void BoardViewBase::ShowZoom(int x, int y, bool square) {
  if (!square) return;
  const int index = Index(x, y);
  _squareZoomedCell->Show(CellAt(x, y).Owner(), Config().MaxNumber, _model->GetCell(index),
                          _model->GetEditsBits(index));
}

void BoardViewBase::ShowWholeBoard() {
  constexpr float Seconds = 0.5f;
  ui::ZoomablePan* pan = _zoomablePan.Get();
  if (!pan) return;
  engine::Tween::Value(
      pan, [pan] { return pan->ZoomValue(); }, 1, Seconds,
      [pan](float zoom) { pan->SetZoom(zoom); });
}

float BoardViewBase::ChangeBoardSize(float) {
  // It stands in the area itself, so it is covered, moved and faded along with it.
  Node& area = _window->GameArea();
  Owner().SetParent(&area);
  Owner().Fill();
  const Vec2 room = area.Size(), board = _layout.Size();
  // The longer side of the board is fitted into the shorter side of the area, less one edge, as
  // half an edge sticks out on both sides. An area of 402 by 600 with an edge of 2 leaves 400; a
  // board of 200 by 200 is scaled by 2 and its container becomes 402 by 402. The lower bound of 1
  // keeps the scale above zero while the area has no size yet.
  const float edge = _boardLines->BoldWidth();
  const float available = std::max(std::min(room.X, room.Y) - edge, 1.0f);
  const float scale = available / std::max(board.X, board.Y);
  _boardContainer->SetScale(scale);
  _boardScalableContainer->SetSizeDelta(board * scale + Vec2{edge, edge});
  _boardLines->SetBoardScale(scale);
  FollowZoom();
  return scale;
}

void BoardViewBase::OnSizeChanged() {
  // A change of size can come before there is a level, when there is no layout to fit in.
  if (_isInit && _window) ChangeBoardSize(1);
}

void BoardViewBase::AnimateBoardAlpha(float boardAlpha, float cellAlpha, float time) {
  // Washes still running are stopped first, so that they do not play on in cells that are fading.
  StopActiveFieldAnimation();
  engine::FadeTo(*_boardCells, cellAlpha, time);
  FadeBoldTo(*_boardLines, boardAlpha, time);
}

// Changes ---------------------------------------------------------------------------------------

void BoardViewBase::OnCellChanged(CellChangedMeta& meta) {
  // The highlights look for equal digits among those recorded by `RefreshCell`, so the cell has to
  // be refreshed before the selection.
  RefreshCell(meta);
  UpdateSelection(meta);
}

void BoardViewBase::RefreshCell(const CellChangedMeta& meta) {
  const int index = _model->Index(meta.CellPosition), digit = _model->GetCell(index);
  if (digit != 0) {
    // An explanation may have shown it already.
    const bool isNew = digit != _cells[index]->Number();
    SetNumber(index, digit, _model->GetCellSate(index));
    // `isNew` was taken before `SetNumber`, after which the cell shows the digit in any case. A
    // hint already on show is therefore not animated again.
    if (isNew && meta.Has(CellChangedMeta::EventType::Hint)) _cells[index]->AnimateHint();
    return;
  }
  // A wrong cage judges its empty cells too, but they are drawn as what they are.
  SetNumber(index, 0, CellState::Empty);
  _cells[index]->ChangeEdits(_model->GetEditsBits(index));
}

void BoardViewBase::SetNumber(int index, int number, CellState state) {
  Cell& cell = *_cells[index];
  cell.SetNumber(number);
  cell.SetState(state);
  // The cell is asked for its state instead of passing on `state`, so that the highlights go by
  // what the cell holds now.
  _highlights.Show(index, number, cell.State() == CellState::Error);
}

void BoardViewBase::OnLocalSettingsChanged(SettingsItemType) {
  for (int index = 0; index < Config().CellCount(); ++index)
    if (Config().CellsVisibilityData[index] == 0 && _model->Data().Cells[index] != 0)
      RefreshCell({_model->GetInverseFlattenIndex(index), CellChangedMeta::EventType::None});
  // This comes after the loop, because the selection reads the digits and mistakes that the loop
  // has recorded.
  UpdateSelection();
}

void BoardViewBase::OnThemeChanged(const ui::IPalette& palette) {
  ChangeTheme(palette);
  UpdateSelection();
}

void BoardViewBase::ChangeTheme(const ui::IPalette& palette) {
  _boardLines->SetColors(ThinLineColor(), BoldLineColor(),
                         palette.BoardPalette().CellsColors.Border);
  for (Cell* cell : _cells) cell->ChangeTheme(palette);
}

void BoardViewBase::SetPaused(bool isPaused) {
  _isPaused = isPaused;
  _touches.Reset();
  if (isPaused) {
    HideZoom();
    for (Cell* cell : _cells) cell->HideCell();
    // `false` wipes the marks but keeps `_cellSelected`, so that the same cell is selected again
    // after the pause.
    ClearSelection(false);
  } else {
    // Cells are shown before the selection is updated, since `ApplyHighlights` gives no modifier
    // to a hidden cell.
    for (Cell* cell : _cells) cell->ShowCell();
    UpdateSelection();
  }
}

// Selection -------------------------------------------------------------------------------------

bool BoardViewBase::GetSetting(SettingsItemType item) const {
  return _model->Data().LocalSettings->GetValue(item);
}

void BoardViewBase::UpdateSelection() {
  UpdateSelection({_model->Data().SelectedCellPosition, CellChangedMeta::EventType::None});
}

// `meta` is a copy, because its type may be cut down below without the caller noticing.
void BoardViewBase::UpdateSelection(CellChangedMeta meta) {
  if (!_isInit || _isPaused || _explanation->IsShown()) return;

  if (_cellSelected)
    SelectCurrentCell();
  else
    ShowNumberWithoutSelection(meta.CellPosition);

  // Who plays without any check must not learn from an animation that the board is wrong.
  const bool isLimited = GetSetting(SettingsItemType::MistakesLimit);
  const bool areMistakesShown = GetSetting(SettingsItemType::AutoCheckMistakes);
  const bool areDuplicatesShown = GetSetting(SettingsItemType::HighlightDuplicates);
  // With both checks off and the board not solved, there are two cases. If duplicates are not
  // shown, a full board gets no animation at all. If they are, only `AllComplete` is taken away,
  // and a finished row, column or region is still animated.
  if (!isLimited && !areMistakesShown && !_model->IsResolved()) {
    if (!areDuplicatesShown && _model->IsAllCellsFull()) return;
    if (areDuplicatesShown)
      meta.ChangeType(puzzle::Without(meta.Type, CellChangedMeta::EventType::AllComplete));
  }
  Animate(meta);
}

void BoardViewBase::ShowNumberWithoutSelection(GridPoint changed) {
  ClearSelection(true);
  if (!GetSetting(SettingsItemType::HighlightIdenticalNumbers)) return;
  // An armed number goes before the digit of the selected cell. It belongs to no cell, hence -1
  // for both coordinates.
  if (_numberFirstInputNumber) return HighlightSameNumbers(-1, -1, *_numberFirstInputNumber);
  const int selected = _model->Index(_model->Data().SelectedCellPosition);
  // A negative index means that no cell is selected, and the model is then not asked for a digit.
  const int number = selected >= 0 ? _model->GetCell(selected) : 0;
  if (number != 0) HighlightSameNumbers(changed.x, changed.y, number);
}

void BoardViewBase::SelectCurrentCell() {
  const GridPoint selected = _model->Data().SelectedCellPosition;
  if (selected.x < 0 || selected.y < 0) return ClearSelection(true);
  _highlights.Select(selected.x, selected.y,
                     {.Areas = GetSetting(SettingsItemType::HighlightAreas),
                      .IdenticalNumbers = GetSetting(SettingsItemType::HighlightIdenticalNumbers),
                      .Duplicates = GetSetting(SettingsItemType::HighlightDuplicates)});
  // An empty cell does not say which number is meant; an armed one does.
  if (_numberFirstInputNumber && GetSetting(SettingsItemType::HighlightIdenticalNumbers) &&
      _model->GetCell(_model->Index(selected)) == 0)
    _highlights.HighlightSameNumbers(-1, -1, *_numberFirstInputNumber);
  // From here on `UpdateSelection` selects the current cell again after each change, until
  // `ClearSelection(true)` ends that.
  _cellSelected = true;
  ApplyHighlights();
  if (_zoomablePan)
    _zoomablePan->BringIntoSight(CellAt(selected.x, selected.y).Owner().WorldBounds());
}

void BoardViewBase::ClearSelection(bool changeFlag) {
  if (changeFlag) _cellSelected = false;
  _highlights.Clear();
  ApplyHighlights();
}

void BoardViewBase::HighlightSameNumbers(int x, int y, int number) {
  _highlights.HighlightSameNumbers(x, y, number);
  ApplyHighlights();
}

void BoardViewBase::HighlightRepeatErrorNumbers(int x, int y, int number) {
  _highlights.HighlightRepeatErrorNumbers(x, y, number);
  ApplyHighlights();
}

bool BoardViewBase::IsHasMistake(int x, int y, int number) const {
  return _highlights.IsHasMistake(x, y, number);
}

bool BoardViewBase::FindRepeatNumbers(int x, int y, int number) {
  // The cell itself is among those found if it already shows the number. Asked before the number
  // is written into an empty cell, the answer tells whether it would clash with another.
  const std::vector<int> found = _highlights.FindRepeatNumbers(x, y, number);
  for (const int index : found) _cells[index]->AnimateRepeatNumbers();
  return !found.empty();
}

// Marks would tell where equal digits are hidden in a pause. They come back with the cells.
void BoardViewBase::ApplyHighlights() {
  // Ending an explanation redraws all cells, so it has to happen before the modifiers are set.
  EndExplanation();
  const bool isFastInput = _model->Data().FastMode.value_or(false);
  // An empty optional equals no number, not even 0, so without an armed number there are no discs.
  const bool isActiveNumber = _numberFirstInputNumber == _highlights.HighlightedNote();
  for (int index = 0; index < int(_cells.size()); ++index) {
    const bool isHidden = _cells[index]->IsHidden();
    _cells[index]->SetModifier(isHidden ? CellModifier::None : _highlights.At(index));
    _cells[index]->HighlightEdit(_highlights.HighlightedNote());
    _cells[index]->SetEditsDisc(isFastInput && isActiveNumber);
  }
}

void BoardViewBase::HighlightCell(int x, int y, const HighlightParams& params) {
  CellAt(x, y).CustomizeCell(params);
  _isExplained = true;
}

void BoardViewBase::EndExplanation() {
  // The flag is taken down as it is read, so cells are reset and redrawn once per explanation, and
  // ordinary calls end here.
  if (!std::exchange(_isExplained, false)) return;
  for (Cell* cell : _cells) cell->CustomizeCell({});
  // An explanation may have shown digits that are not in the model; this brings back the model's
  // own.
  DrawWholeBoard();
}

// The order is fixed: `Animate` takes row, column and region by their positions 0, 1 and 2. On a
// board 9 wide, index 23 has the row 18 to 26 and the column 5, 14, 23 and so on.
std::vector<Area> BoardViewBase::AreasOf(int index) const {
  const int width = Config().Width, height = Config().Height;
  Area row, column;
  for (int x = 0; x < width; ++x) row.push_back(index - index % width + x);
  for (int y = 0; y < height; ++y) column.push_back(index % width + y * width);
  return {row, column, _regions[Config().RegionOf(index)]};
}

// Animations ------------------------------------------------------------------------------------

void BoardViewBase::Animate(const CellChangedMeta& meta) {
  using enum CellChangedMeta::EventType;
  if (meta.Has(Autocomplete)) return;
  // The animation of the whole board replaces those of single areas, which would otherwise run in
  // the same cells.
  if (meta.Has(AllComplete)) return AnimateFullBoard(meta.CellPosition);
  const std::vector<Area> areas = AreasOf(_model->Index(meta.CellPosition));
  if (meta.Has(HLineComplete)) AnimateArea(areas[0], meta.CellPosition);
  if (meta.Has(VLineComplete)) AnimateArea(areas[1], meta.CellPosition);
  if (meta.Has(NonetComplete)) AnimateRegion(areas[2], meta.CellPosition);
}

void BoardViewBase::AnimateFullBoard(GridPoint start) {
  ui::PlaybackController::Get().PlaySound(ui::SoundType::MagicWind);
  ShowWholeBoard();
  for (int index = 0; index < Config().CellCount(); ++index) {
    // Cells whose answer is 0 take no part.
    if (_model->GetCellAnswer(index) == 0) continue;
    const GridPoint cell = _model->GetInverseFlattenIndex(index);
    // The larger of both distances makes the wave spread in square rings: from (4, 4), the cell
    // (6, 5) is in ring 2 and starts after two delays.
    const int distance = std::max(std::abs(cell.x - start.x), std::abs(cell.y - start.y));
    _cells[index]->Animate(animFinishTime, delayAnimBetweenCells * float(distance), true);
  }
}

void BoardViewBase::AnimateArea(const Area& area, GridPoint start) {
  for (const int index : area) {
    const GridPoint cell = _model->GetInverseFlattenIndex(index);
    // Within a row or column one of the terms is 0, so the wave runs along it cell by cell. In a
    // region a diagonal neighbour is two steps away.
    AnimateCell(index, std::abs(cell.x - start.x) + std::abs(cell.y - start.y));
  }
}

void BoardViewBase::AnimateCell(int index, int distance) {
  _cells[index]->Animate(animTime, delayAnimBetweenCells * float(distance), false);
}

float BoardViewBase::LongestWash() const {
  // In a line of 9 the farthest cell is 8 steps from the start, so it begins after 8 delays and
  // then takes its own time.
  return animTime + delayAnimBetweenCells * float(Config().MaxNumber - 1);
}

void BoardViewBase::StopActiveFieldAnimation() {
  for (Cell* cell : _cells) cell->StopAnimation();
}

// Touches ---------------------------------------------------------------------------------------

CellTouches::Cell BoardViewBase::GetCellOrDefault(const engine::Pointer& pointer) const {
  // During a pause no touch hits a cell.
  if (_isPaused) return std::nullopt;
  return _layout.CellAt(_boardContainer->ToLocal(pointer.Position));
}

void BoardViewBase::OnCellClick(CellTouches::Cell cell) {
  if (cell) CellClick.Raise(cell->x, cell->y);
}

bool BoardViewBase::HoldsNumber(GridPoint cell, int number) const {
  const int index = _model->Index(cell);
  // Notes are bits, each at the place of its number: note 3 is tested with 1 << 3 = 8.
  return _model->GetCell(index) == number || (_model->GetEditsBits(index) & 1 << number) != 0;
}

// With an armed number a finger that slides on writes it into further cells, if it has written it
// into the first one. It takes nothing away, picks up no other number, and puts no digit where its
// like is in sight: a finger that is not quite still must not cost a mistake.
bool BoardViewBase::MaySlideInto(GridPoint cell) const {
  if (!_numberFirstInputNumber) return true;
  const int number = *_numberFirstInputNumber;
  // An empty `_slidingNumber` differs from any number, so a finger that did not write at its first
  // cell writes nowhere else. Cells with a digit are passed over.
  if (_slidingNumber != number || _model->GetCell(_model->Index(cell)) != 0) return false;
  // A note only has to be missing from the cell, while a digit must have no equal in any of the
  // cell's areas.
  return _model->Data().EditEnabled ? !HoldsNumber(cell, number)
                                    : _highlights.FindRepeatNumbers(cell.x, cell.y, number).empty();
}

void BoardViewBase::OnPointerDown(const engine::Pointer* pointer) {
  if (!_isInteractive) return;
  const CellTouches::Cell cell =
      _touches.Press(GetCellOrDefault(*pointer), pointer->Id, engine::Input::Get().TouchCount());
  _slidingNumber.reset();
  if (!cell) return;
  const std::optional<int> armed = _numberFirstInputNumber;
  // Whether the number is there is asked before and after the click. Only if it was missing and is
  // there now did this finger write it, and only then may it slide on. The armed number is copied
  // first, as a click's handlers may change it.
  const bool isNew = armed && !HoldsNumber(*cell, *armed);
  OnCellClick(cell);
  if (isNew && _model && HoldsNumber(*cell, *armed)) _slidingNumber = armed;
}

void BoardViewBase::OnPointerMove(const engine::Pointer* pointer) {
  if (!_isInteractive) return;
  // `_touches` is told of each move, even into a cell that is then refused.
  const CellTouches::Cell cell = _touches.Move(GetCellOrDefault(*pointer), pointer->Id);
  if (cell && MaySlideInto(*cell)) OnCellClick(cell);
}

void BoardViewBase::OnPointerUp(const engine::Pointer* pointer) {
  if (!_isInteractive) return;
  // This comes before the pointer is read, as it may be null. A cancelled touch is forgotten
  // without a click.
  if (!pointer || pointer->IsCancelled) return _touches.Reset();
  const engine::DeviceProfile& device = engine::DeviceProfile::Current();
  // The way is turned into pixels and then into inches, so that it means the same to a finger on
  // any screen: 30 units at 2 pixels each are 60 pixels, or 0.2 inches at 300 dots per inch.
  const float way = (pointer->Position - pointer->PressPosition).Length() * device.PixelsPerUnit;
  OnCellClick(_touches.Release(GetCellOrDefault(*pointer), pointer->Id, way / device.DotsPerInch));
}

}  // namespace board

/*
 * Sets up a killer board that stands alone, with a fixed level half played. OnCreate sizes the
 * game area for the device, makes the settings, the level and its data, lets Play write digits and
 * notes straight into that data, and then puts the model over it. The view comes last, with a
 * Window that has an area and touches but no controls. A clicked cell comes back through
 * SelectCell, which changes the data and has the view select anew.
 */
#include "board/board_example.h"

#include <stdexcept>

#include "engine/device/device_profile.h"
#include "puzzle/model/level_data_builder.h"

namespace board {
namespace {

// Digits row by row; a point is an empty cell.
std::vector<int> Digits(std::string_view text) {
  // Spaces merely part the rows and are skipped: "5.1 9" gives 5, 0, 1, 9. Any character besides a
  // space or a point has to be a digit.
  std::vector<int> digits;
  for (const char character : text)
    if (character != ' ') digits.push_back(character == '.' ? 0 : character - '0');
  return digits;
}

}  // namespace

// As much of a game window as a board needs.
class BoardExample::Window : public game_screen::IGameWindow {
 public:
  explicit Window(GameAreaInteractionProviderListener& area) : _area(area.Owner()) {
    _touches.SetListener(&area);
  }

  IInputController& InputController() override {
    // The interface asks for a reference, so there is no way to answer "none" except to throw.
    throw std::logic_error("an example has no controls");
  }
  board::GameAreaInteractionProvider& GameAreaInteractionProvider() override { return _touches; }
  engine::Node& GameArea() override { return _area; }
  engine::Node& RectTransform() override { return _area; }
  ui::ZoomablePan* ZoomablePan() override { return nullptr; }
  void ShowInfoMessage(int, int, bool, engine::Node&, game_screen::InfoReason) override {}
  void ShowFastModeTooltip() override {}
  bool CanShowTooltip() const override { return false; }
  void UpdateAutocompleteInteractions() override {}
  void ShowAutocompleteStreak(int, std::function<void()>) override {}
  bool SmartHintAvailable() const override { return false; }
  bool ActivateSmartHint() override { return false; }

 private:
  engine::Node& _area;
  board::GameAreaInteractionProvider _touches;
};

// Defined here and not in the header, where Window is merely declared: destroying its unique_ptr
// needs the whole type.
BoardExample::BoardExample() = default;
BoardExample::~BoardExample() = default;

puzzle::KillerLevelConfig BoardExample::Level() {
  puzzle::KillerLevelConfig config;
  config.Mode = puzzle::GameMode::Killer;
  config.Difficulty = puzzle::LevelDifficulty::Hard;
  config.Width = config.Height = config.MaxNumber = 9;
  config.NonetWidth = config.NonetHeight = 3;
  config.CellsData = Digits(
      "531864279 972351486 684792135 345286917 719435628 826179543 157643892 298517364 463928751");
  config.CellsVisibilityData = Digits(
      ".3...4... ..2....8. ..4.....5 ...2....7 ....3...8 .......4. 1.....8.. .9....3.4 ...9...5.");
  // Cages by cell index, row by row. Each of the 81 cells stands in exactly one; {0, 1} holds 5
  // and 3, which makes 8.
  config.Groups = {{0, 1},           {2, 3, 11, 12},   {4, 5, 6, 13}, {7, 8, 16, 17},
                   {9, 10, 18},      {14, 15, 22, 23}, {19, 20, 29},  {21, 30, 39},
                   {24, 25},         {26, 34, 35},     {27, 28, 36},  {31, 40},
                   {32, 33, 41},     {37, 38},         {42, 50, 51},  {43, 44, 52},
                   {45, 46, 54},     {47, 48},         {49, 58, 59},  {53, 60, 61, 62},
                   {55, 56, 65},     {57, 66},         {63, 72},      {64, 73, 74},
                   {67, 75, 76, 77}, {68, 69},         {70, 78, 79},  {71, 80}};
  return config;
}

void BoardExample::Play(puzzle::LevelData& data) {
  const std::vector<int> entered = Digits(
      "5.1....79 97..5...6 68....1.. 34...691. 71....... 82......3 ......... ......... .6......1");
  // A zero is skipped, so whatever the builder put into that cell stays.
  for (std::size_t i = 0; i < entered.size(); ++i)
    if (entered[i] != 0) data.Cells[i] = entered[i];

  struct Notes {
    int Cell;
    std::string_view Digits;
  };
  constexpr Notes All[] = {{3, "68"},    {4, "26"},    {12, "3"},     {14, "13"},    {21, "37"},
                           {22, "279"},  {23, "2379"}, {31, "8"},     {39, "45"},    {42, "56"},
                           {43, "2"},    {47, "56"},   {48, "15"},    {49, "179"},   {50, "579"},
                           {51, "56"},   {56, "357"},  {57, "34567"}, {58, "2467"},  {59, "2357"},
                           {61, "269"},  {65, "578"},  {66, "5678"},  {67, "12678"}, {72, "24"},
                           {76, "2478"}, {77, "2378"}};
  // One bit for each number: "68" in cell 3 becomes 1 << 6 | 1 << 8 = 320.
  for (const Notes& notes : All)
    for (const char digit : notes.Digits) data.Edits[notes.Cell] |= 1 << (digit - '0');
  data.SelectedCellPosition = {5, 3};
}

void BoardExample::OnCreate() {
  // The area as the game has it on this device.
  engine::Node& area = _gameArea->Owner();
  const engine::DeviceProfile& device = engine::DeviceProfile::Current();
  const bool isPhone = device.Name == "phone";
  const float edge = isPhone ? 2 : 2.5f;
  const float board = isPhone ? 351 : device.IsLandscape() ? 675 : 648;
  const engine::Vec2 corner = isPhone                ? engine::Vec2{12, -148}
                              : device.IsLandscape() ? engine::Vec2{46.25f, -46.25f}
                                                     : engine::Vec2{60, -200};
  // The edge is shared between both sides: on a phone the size is 351 + 2 = 353, and the corner
  // moves by half the edge from (12, -148) to (11, -147).
  area.SetSizeDelta({board + edge, board + edge});
  area.SetPosition(corner + engine::Vec2{-edge / 2, edge / 2});

  using puzzle::SettingsItemType;
  puzzle::GlobalSettings::Items items;
  for (const auto item :
       {SettingsItemType::HighlightAreas, SettingsItemType::HighlightIdenticalNumbers,
        SettingsItemType::HighlightDuplicates, SettingsItemType::AutoCheckMistakes})
    items[item].value = "True";
  _settings = puzzle::GlobalSettings(items);
  _config = Level();
  puzzle::LevelDataBuilder builder(_settings);
  _data = builder.CreateLevelData<puzzle::KillerLevelData>(_config, nullptr);
  // Comes before the model is made, because Play writes to the data directly and not through
  // SetCell.
  Play(*_data);
  _model = std::make_unique<puzzle::KillerBoardModel>(*_data, _config);
  if (hasMistake) {
    // The right digit of (5, 1) is 1, so 8 is a mistake, and it repeats the given 8 at (7, 1) in
    // the same row. Unlike the digits of Play, it goes in through the model.
    _data->SelectedCellPosition = {5, 1};
    _model->SetCell({5, 1}, 8, false, false);
  }

  _window = std::make_unique<Window>(*_gameArea);
  _view->SetWindow(*_window);
  _view->CellClick.Add<&BoardExample::SelectCell>(this);
  _view->Initialize(*_model);
  _view->SelectCurrentCell();
}

void BoardExample::SelectCell(int x, int y) {
  // SelectCurrentCell is not told the cell, so the position must be in the data before the call.
  _data->SelectedCellPosition = {x, y};
  _view->SelectCurrentCell();
}

}  // namespace board

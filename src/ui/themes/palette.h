/*
 * Groups the colours of one theme by where they are used and offers them through IPalette, by enum
 * value or as a whole group. Each group lists its fields in Described, and the constructor of
 * Palette builds the keys for ThemeColors from those lists, so renaming a listed field changes the
 * key that is looked up. A field that Described leaves out is not reached by that walk and has to
 * be set separately. Palette holds its groups by value and hands out references to them.
 */
#pragma once
#include <map>

#include "engine/base/color.h"
#include "engine/base/fields.h"
#include "ui/themes/palette_colors.h"

namespace ui {

class ThemeColors;

// Colours that are wanted together. Those of the game's palette are called by the place where they
// stand in it: Buttons_TextButton_NormalColor, Board_CellsColors_Border.

struct ButtonColors {
  // The key takes the names of the outer groups too: as TextButton of the game's buttons,
  // PressedColor is read from Buttons_TextButton_PressedColor.
  engine::Color NormalColor, PressedColor;
  // How opaque label and icon are while it is pressed.
  static constexpr float TextPressedA = 0.6f;
  using Described = engine::Fields<&ButtonColors::NormalColor, &ButtonColors::PressedColor>;
};

struct GameButtons {
  ButtonColors DefaultButton, TextButton, SettingsButton, WinTextButton, WinMainButton;
  // Not in Described, because their colours stand under WinScreen_WinButton_BackColor and
  // WinScreen_WinButton_TextColor. The constructor of Palette copies them after its walk over the
  // other fields.
  engine::Color WinBackColor, WinTextColor;
  using Described =
      engine::Fields<&GameButtons::DefaultButton, &GameButtons::TextButton,
                     &GameButtons::SettingsButton, &GameButtons::WinTextButton,
                     &GameButtons::WinMainButton>;
};

struct PopupsColors {
  // SmartHintMessageTextColor is not in Described and comes from the place
  // SmartHint_MessageTextColor. HighlightColor is listed under another name, so its key is
  // Popups_Highlight.
  engine::Color ResumeButtonColor, ContentBackgroundColor, SeparatorColor, BackgroundColor,
      PressedColor, HeaderColor, DescriptionColor, BrightnessSectionImagesColor, PopoverImageColor,
      PopoverTextColor, PopoverShadowColor, HintPopoverColor, HintPopoverTextColor,
      SmartHintMessageTextColor, HighlightColor;
  using Described =
      engine::Fields<&PopupsColors::ResumeButtonColor, &PopupsColors::ContentBackgroundColor,
                     &PopupsColors::SeparatorColor, &PopupsColors::BackgroundColor,
                     &PopupsColors::PressedColor, &PopupsColors::HeaderColor,
                     &PopupsColors::DescriptionColor, &PopupsColors::BrightnessSectionImagesColor,
                     &PopupsColors::PopoverImageColor, &PopupsColors::PopoverTextColor,
                     &PopupsColors::PopoverShadowColor, &PopupsColors::HintPopoverColor,
                     &PopupsColors::HintPopoverTextColor,
                     engine::Named<&PopupsColors::HighlightColor, "Highlight">>;
};

struct AutocompleteColors {
  engine::Color Background, Color;
  using Described = engine::Fields<&AutocompleteColors::Background, &AutocompleteColors::Color>;
};

struct EditsColors {
  engine::Color Default, Lightning;  // notes, and those of the selected number
  using Described = engine::Fields<&EditsColors::Default, &EditsColors::Lightning>;
};

// BoardColors has two of these, so a field added here and in Described needs a colour under two
// keys, as Border does under Board_CellsColors_Border and Board_KakuroCellsColors_Border. A key
// without a colour is logged and gives magenta.
struct CellsColors {
  engine::Color Default, Error, Selected;
  engine::Color NearSelected, NumberSelected;  // in line with the selected cell; with its number
  engine::Color Lines, ZoomPopover, ZoomPopoverIos, Border;
  using Described =
      engine::Fields<&CellsColors::Default, &CellsColors::Error, &CellsColors::Selected,
                     &CellsColors::NearSelected, &CellsColors::NumberSelected, &CellsColors::Lines,
                     &CellsColors::ZoomPopover, &CellsColors::ZoomPopoverIos, &CellsColors::Border>;
};

// The keys follow the field that holds this group, not the type: they begin with
// Board_EvenCellsMarkColors_.
struct EvenOddCellsMarkColors {
  engine::Color Default, Error, Selected, NearSelected, NumberSelected;
  using Described =
      engine::Fields<&EvenOddCellsMarkColors::Default, &EvenOddCellsMarkColors::Error,
                     &EvenOddCellsMarkColors::Selected, &EvenOddCellsMarkColors::NearSelected,
                     &EvenOddCellsMarkColors::NumberSelected>;
};

// Error of the board's NumberColors also serves as the error colour of the multicolor board, in
// place of the one in CellsColors.
struct NumbersColors {
  engine::Color Ok, Const, Error;  // entered by the player, given, wrong
  using Described =
      engine::Fields<&NumbersColors::Ok, &NumbersColors::Const, &NumbersColors::Error>;
};

struct KillerCageColors {
  engine::Color CageColor, SumColor;
  using Described = engine::Fields<&KillerCageColors::CageColor, &KillerCageColors::SumColor>;
};

struct MoreLessColors {
  engine::Color SignColor;
  using Described = engine::Fields<&MoreLessColors::SignColor>;
};

struct KakuroColors {
  engine::Color DeadPointFill, DeadPointStroke, SumTextColor;
  using Described = engine::Fields<&KakuroColors::DeadPointFill, &KakuroColors::DeadPointStroke,
                                   &KakuroColors::SumTextColor>;
};

// Used for PauseColors, ControlColors and ControlColorsTablet, so one more listed field asks for
// three more colours in the files.
struct ControlColors {
  engine::Color Default, Pressed, PressedTestGameUx, Inactive, PopOverOffBgColor;
  using Described = engine::Fields<&ControlColors::Default, &ControlColors::Pressed,
                                   &ControlColors::PressedTestGameUx, &ControlColors::Inactive,
                                   &ControlColors::PopOverOffBgColor>;
};

struct MathPuzzle {
  engine::Color DefaultCell, EmptyCell, Clue, ClueShadow;
  using Described = engine::Fields<&MathPuzzle::DefaultCell, &MathPuzzle::EmptyCell,
                                   &MathPuzzle::Clue, &MathPuzzle::ClueShadow>;
};

struct BoardColors {
  // Where a field bears the name of its type, the type is written with ui::, since an unqualified
  // name would change its meaning within the class, which compilers may reject.
  ui::EditsColors EditsColors;
  ui::CellsColors CellsColors, KakuroCellsColors;
  EvenOddCellsMarkColors EvenCellsMarkColors;
  NumbersColors NumberColors, KakuroNumberColors;
  ui::KillerCageColors KillerCageColors;
  ui::MoreLessColors MoreLessColors;
  ui::KakuroColors KakuroColors;
  ui::ControlColors PauseColors, ControlColors, ControlColorsTablet;
  engine::Color InGameBarViewTextsColor, NotesBackColor;
  // Filled by a separate call with the prefix MathPuzzle, so EmptyCell is read from
  // MathPuzzle_EmptyCell. Listed in Described, it would be looked up under
  // Board_MathPuzzle_EmptyCell as well.
  ui::MathPuzzle MathPuzzle;
  using Described =
      engine::Fields<&BoardColors::EditsColors, &BoardColors::CellsColors,
                     &BoardColors::KakuroCellsColors, &BoardColors::EvenCellsMarkColors,
                     &BoardColors::NumberColors, &BoardColors::KakuroNumberColors,
                     &BoardColors::KillerCageColors, &BoardColors::MoreLessColors,
                     &BoardColors::KakuroColors, &BoardColors::PauseColors,
                     &BoardColors::ControlColors, &BoardColors::ControlColorsTablet,
                     &BoardColors::InGameBarViewTextsColor, &BoardColors::NotesBackColor>;
};

// The colours of a theme for code that draws: what is made of templates follows the theme by names.
class IPalette {
 public:
  virtual ~IPalette() = default;
  // Throws for what is no place of this palette.
  virtual engine::Color GetColor(PaletteColors paletteColor) const = 0;
  // A group belongs to the palette of one theme. Whoever keeps the reference over a change of
  // theme goes on seeing the old colours, and has to ask the new palette for its group.
  virtual const BoardColors& BoardPalette() const = 0;
  virtual const GameButtons& ButtonsPalette() const = 0;
  virtual const AutocompleteColors& AutocompletePalette() const = 0;
  virtual const PopupsColors& PopupsPalette() const = 0;
};

// A theme in which all cages look alike: it has no colours for the places that begin with
// MulticolorPalette.
class Palette : public IPalette {
 public:
  // The colours are copied, so the argument need not outlive the palette.
  explicit Palette(const ThemeColors& colors);

  engine::Color GetColor(PaletteColors paletteColor) const override;
  const BoardColors& BoardPalette() const override { return _board; }
  const GameButtons& ButtonsPalette() const override { return _buttons; }
  const AutocompleteColors& AutocompletePalette() const override { return _autocomplete; }
  const PopupsColors& PopupsPalette() const override { return _popups; }

 private:
  // A place that is not in here makes GetColor throw. A place that merely lacks a colour in the
  // files is in here all the same, as magenta.
  std::map<PaletteColors, engine::Color> _colors;
  BoardColors _board;
  GameButtons _buttons;
  AutocompleteColors _autocomplete;
  PopupsColors _popups;
};

}  // namespace ui

#pragma once
#include "engine/base/event.h"
#include "engine/base/type_info.h"

namespace puzzle {

// The player's switches. Stored by name.
enum class SettingsItemType {
  Sound,
  Timer,
  Score,
  HighlightDuplicates,
  HighlightAreas,
  HighlightIdenticalNumbers,
  NumberFirstInput,
  MistakesLimit,      // a level is lost at its limit of mistakes
  AutoCheckMistakes,  // wrong digits are shown
  AutoRemoveNotes,    // a digit takes the notes it makes impossible away
  CellZoom,
  DisableUsedNumbers,
  KakuroCombinations,
  ScreenAutoLock,  // the screen may go dark while a level is played
  SmartHint,
  Vibration,
  StartMessage,  // a level begins with how many players win it
  Autocomplete,
};

// Something that answers for the switches: the game's own settings, or a level's view of them.
class ISettings : public engine::Trackable {
 public:
  virtual void SetValue(SettingsItemType item, bool value) = 0;
  virtual bool GetValue(SettingsItemType item) const = 0;

  engine::Event<SettingsItemType> Changed;
};

}  // namespace puzzle

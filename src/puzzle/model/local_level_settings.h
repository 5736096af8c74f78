#pragma once
#include "puzzle/progress/global_settings.h"

namespace puzzle {

// How a level sees the player's switches. Writing through it changes the game's own.
class LocalLevelSettingsBase : public ISettings {
 public:
  LocalLevelSettingsBase() = default;  // connected to nothing until OnDeserialized
  explicit LocalLevelSettingsBase(GlobalSettings& settings) { Connect(&settings); }

  bool GetValue(SettingsItemType item) const override;
  void SetValue(SettingsItemType item, bool value) override;
  void SetHideInSettingsPanelValue(SettingsItemType item, bool hide);

  // Connects a stored level to the settings of today.
  virtual void OnDeserialized();
  virtual void OnGlobalSettingsChanged(SettingsItemType item) { Changed.Raise(item); }

 private:
  void Connect(GlobalSettings* settings);
  engine::Ref<GlobalSettings> _globalGlobalSettings;

 public:
  static constexpr std::string_view StoredName =
      "Sudoku.Game.Mechanics.Base.Data.LocalLevelSettingsBase";
  using Described = engine::Fields<>;
};

// The limit of mistakes is fixed when the level begins: switched off it is off at once, and for
// good; switched on again it waits for the next level.
class LocalLevelSettings : public LocalLevelSettingsBase {
 public:
  LocalLevelSettings() = default;
  explicit LocalLevelSettings(GlobalSettings& settings)
      : LocalLevelSettingsBase(settings),
        _errorsLimit(settings.GetValue(SettingsItemType::MistakesLimit)) {}
  explicit LocalLevelSettings(bool errorsLimit) : _errorsLimit(errorsLimit) {}

  bool GetValue(SettingsItemType item) const override;
  void OnDeserialized() override;
  void OnGlobalSettingsChanged(SettingsItemType item) override;

 private:
  void CheckLimit();
  bool _errorsLimit = false;

 public:
  static constexpr std::string_view StoredName =
      "Sudoku.Game.Mechanics.Base.Data.LocalLevelSettings";
  using Described = engine::Extends<LocalLevelSettingsBase, &LocalLevelSettings::_errorsLimit>;
};

// A day's level shows a score only where all levels do.
class DcLocalLevelSettings : public LocalLevelSettings {
 public:
  using LocalLevelSettings::LocalLevelSettings;
  bool GetValue(SettingsItemType item) const override;

  static constexpr std::string_view StoredName =
      "Sudoku.Game.Mechanics.Base.Data.DcLocalLevelSettings";
  using Described = engine::Extends<LocalLevelSettings>;
};

// An event's level always checks digits and limits mistakes.
class LiveOpsLocalLevelSettings : public LocalLevelSettingsBase {
 public:
  using LocalLevelSettingsBase::LocalLevelSettingsBase;
  bool GetValue(SettingsItemType item) const override;

  static constexpr std::string_view StoredName =
      "Sudoku.Game.Mechanics.Base.Data.LiveOpsLocalLevelSettings";
  using Described = engine::Extends<LocalLevelSettingsBase>;
};

inline const bool LocalLevelSettingsKnown =
    engine::Know<LocalLevelSettingsBase, LocalLevelSettings, DcLocalLevelSettings,
                     LiveOpsLocalLevelSettings>();

}  // namespace puzzle

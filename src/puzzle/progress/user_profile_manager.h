#pragma once
#include "core/storage/data_provider.h"
#include "engine/base/event.h"

namespace puzzle {

struct UserProfileData {
  bool IsSound = true;
  bool IsMusic = true;
  bool IsVibration = true;
  bool DebugWinAnimation = false;  // every right digit is celebrated like the last one
  using Described =
      engine::Fields<&UserProfileData::IsSound, &UserProfileData::IsMusic,
                     &UserProfileData::IsVibration, &UserProfileData::DebugWinAnimation>;
};

// What the player wants to hear and feel. Every change is stored at once, then told.
class UserProfileManager {
 public:
  engine::Event<bool> IsSoundChanged, IsMusicChanged, OnVibrationChanged;
  engine::Event<int> HintsCountChanged;  // so many hints were used

  explicit UserProfileManager(core::IDataProvider& dataProvider)
      : _dataProvider(dataProvider),
        _userData(dataProvider.GetValue<UserProfileData>(UserDataKey)) {}

  const UserProfileData& Data() const { return _userData; }
  void SetSound(bool isOn) { Set(_userData.IsSound, isOn, IsSoundChanged); }
  void SetMusic(bool isOn) { Set(_userData.IsMusic, isOn, IsMusicChanged); }
  void SetVibration(bool isOn) { Set(_userData.IsVibration, isOn, OnVibrationChanged); }
  void SetDebugWinAnimation(bool isOn) { Set(_userData.DebugWinAnimation, isOn); }
  void HintUsed() { HintsCountChanged.Raise(1); }

  // Removes everything that is stored of the player, by whomever.
  void ClearAllUserData() {
    _dataProvider.DeleteAll();
    _userData = {};
  }

 private:
  void Set(bool& value, bool isOn, const engine::Event<bool>& changed = {}) {
    if (std::exchange(value, isOn) == isOn) return;
    _dataProvider.SetValue(UserDataKey, _userData);
    changed.Raise(isOn);
  }

  // As the first edition named it.
  static constexpr const char* UserDataKey = "TemplateProject.UserData.UserProfileManager";
  core::IDataProvider& _dataProvider;
  UserProfileData _userData;
};

}  // namespace puzzle

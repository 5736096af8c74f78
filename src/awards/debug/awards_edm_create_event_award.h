/*
 * Declares a window whose controls describe one event award: texts for its ids and date, a toggle
 * for the postcard, and two rows for its enumerations. The controls are read when a button is
 * pressed, so the window keeps no copy of the award.
 */
#pragma once
#include "awards/contract/award.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/controls/input_field.h"
#include "engine/ui/controls/toggle.h"
#include "ui/kit/segmented_controls.h"
#include "ui/windows/windows.h"

namespace awards {

// Makes an award as if an event had given it, and takes such awards away again.
class AwardsEdmCreateEventAward : public ui::AbstractWindowViewController {
 public:
  std::string ScreenId() const override { return ""; }

 private:
  void ShowLogic(ui::Action onComplete) override;
  void OnSubscribe() override;
  AwardEvent CollectFields() const;

  // Nothing in the class assigns these controls; they are reached through Described, so a new one
  // has to be listed there too.
  engine::Ref<engine::InputField> _id, _resourceId, _localizationKey, _dateTime;
  engine::Ref<engine::Toggle> _switch;
  engine::Ref<ui::SegmentedControls> _eventType, _frameType;
  engine::Ref<engine::Button> _backButton, _createButton, _clearButton;

 public:
  using Described = engine::Extends<
      AbstractWindowViewController, &AwardsEdmCreateEventAward::_id,
      &AwardsEdmCreateEventAward::_resourceId, &AwardsEdmCreateEventAward::_localizationKey,
      &AwardsEdmCreateEventAward::_dateTime, &AwardsEdmCreateEventAward::_switch,
      &AwardsEdmCreateEventAward::_eventType, &AwardsEdmCreateEventAward::_frameType,
      &AwardsEdmCreateEventAward::_backButton, &AwardsEdmCreateEventAward::_createButton,
      &AwardsEdmCreateEventAward::_clearButton>;
};
// Being inline, this is one variable however many sources include the header, and its initialiser
// makes the class known.
inline const bool AwardsEdmCreateEventAwardKnown = engine::Know<AwardsEdmCreateEventAward>();

}  // namespace awards

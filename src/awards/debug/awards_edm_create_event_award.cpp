/*
 * Lets a developer make up an event award by hand. Showing the window fills the two rows of
 * choices, subscribing wires the buttons, and the create button turns the fields into an
 * AwardEvent that is raised on the events adapter. The clear button goes to AwardsManager
 * directly. Both of these close the window afterwards.
 */
#include "awards/debug/awards_edm_create_event_award.h"

#include "awards/store/awards_manager.h"
#include "core/container/project_context.h"
#include "core/util/time_extensions.h"
#include "engine/base/clock.h"

namespace awards {

namespace {

// A row with all members of an enumeration.
template <class Enum>
void ShowMembers(ui::SegmentedControls& row, Enum chosen) {
  // A segment's index has to equal the member's number, because CollectFields casts the index
  // back: LiveOps is 1, so it must be the second segment.
  std::vector<ui::SegmentedControls::Segment> segments;
  for (const Enum member : engine::EnumValues<Enum>())
    segments.push_back({engine::EnumName(member)});
  row.Init(segments, static_cast<int>(chosen));
}

}  // namespace

void AwardsEdmCreateEventAward::ShowLogic(ui::Action onComplete) {
  ShowMembers(*_eventType, AwardEventType::LiveOps);
  ShowMembers(*_frameType, AwardFrameType::None);
  AbstractWindowViewController::ShowLogic(std::move(onComplete));
}

void AwardsEdmCreateEventAward::OnSubscribe() {
  BackBy(_backButton);
  for (ui::SegmentedControls* row : {_eventType.Get(), _frameType.Get()})
    row->Clicked.Add(WhileSubscribed(), [row](int member) { row->SelectControl(member, true); });
  _createButton->Clicked.Add(WhileSubscribed(), [this] {
    core::Service<IAwardsAdapterEvents>().OnEventAwardChanged.Raise(CollectFields());
    _manager->Back();
  });
  _clearButton->Clicked.Add(WhileSubscribed(), [this] {
    // Of the collected fields, the event type alone decides what is cleared.
    core::Service<AwardsManager>().ClearEventAwardsByType({CollectFields().EventType});
    _manager->Back();
  });
}

AwardEvent AwardsEdmCreateEventAward::CollectFields() const {
  const auto time = engine::DateTime::Parse(_dateTime->Value());
  AwardEvent award;
  award.award_type = AwardType::Event;
  award.state = AwardState::Accepted;
  award.EventState = AwardEventState::Collected;
  award.id = _id->Value();
  award.resource_id = _resourceId->Value();
  award.localization_key = _localizationKey->Value();
  // A text that cannot be parsed as a date gives the present moment.
  award.received_timestamp = core::ToSecondsPrecision(time.value_or(engine::Clock::Get().Now()));
  award.IsPostcard = _switch->IsOn();
  award.EventType = static_cast<AwardEventType>(_eventType->SelectedIndex());
  award.FrameType = static_cast<AwardFrameType>(_frameType->SelectedIndex());
  return award;
}

}  // namespace awards

#pragma once
#include <cstdint>
#include <string>

#include "engine/base/type_info.h"

// What the player can win. Names and numbers are stored: they stay as they are.
namespace awards {

enum class AwardType { None, Challenge, Event };
enum class AwardState { None, Hidden, Locked, Wait, Accepted };
enum class AwardEventType { None, LiveOps, Tournaments, Stickerbooks };
enum class AwardFrameType { None, Bronze, Silver, Gold, Wooden };
enum class AwardEventState { None, ComingSoon, Now, Collected };

// Dates are local, as the number yyyyMMddHHmmss; 0 is none.
struct AwardMeta {
  static constexpr int CustomOffset = 1;  // a flag: the picture is drawn larger

  std::string id;
  int stack_id = 0;
  std::string localization_key;  // of its name
  AwardType award_type = AwardType::None;
  AwardState state = AwardState::None;
  std::int64_t received_timestamp = 0;
  bool is_local_graphic = false;
  std::string itms_id, gpgs_id;
  bool is_watched = false;  // since it was won
  std::string resource_id;  // of its picture; events have packages of pictures
  int flags = 0;

  // Won, and not looked at yet.
  bool IsUnwatched() const { return !is_watched && state == AwardState::Accepted; }

  using Described =
      engine::Fields<&AwardMeta::id, &AwardMeta::stack_id, &AwardMeta::localization_key,
                     &AwardMeta::award_type, &AwardMeta::state, &AwardMeta::received_timestamp,
                     &AwardMeta::is_local_graphic, &AwardMeta::itms_id, &AwardMeta::gpgs_id,
                     &AwardMeta::is_watched, &AwardMeta::resource_id, &AwardMeta::flags>;
};

// The cup of a month.
struct AwardChallenge : AwardMeta {
  int RequiredValue = 0;  // its days
  int CurrentValue = 0;   // those that are solved
  int Month = 0;
  int Year = 0;

  using Described = engine::Extends<AwardMeta, &AwardChallenge::RequiredValue,
                                    &AwardChallenge::CurrentValue, &AwardChallenge::Month,
                                    &AwardChallenge::Year>;
};

// A medal or a postcard of an event.
struct AwardEvent : AwardMeta {
  bool IsPostcard = false;
  std::int64_t StartDateLong = 0, EndDateLong = 0;
  int EventId = 0;
  AwardFrameType FrameType = AwardFrameType::None;
  AwardEventState EventState = AwardEventState::None;
  AwardEventType EventType = AwardEventType::None;

  bool IsLiveOpsAward() const { return EventType == AwardEventType::LiveOps; }

  using Described =
      engine::Extends<AwardMeta, &AwardEvent::IsPostcard, &AwardEvent::StartDateLong,
                      &AwardEvent::EndDateLong, &AwardEvent::EventId, &AwardEvent::FrameType,
                      &AwardEvent::EventState, &AwardEvent::EventType>;
};

}  // namespace awards

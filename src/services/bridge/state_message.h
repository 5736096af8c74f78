#pragma once
#include "engine/base/event.h"
#include "engine/base/json.h"

namespace services {

// How a plug-in tells that something has changed: {"state":"shown"}.
struct SimpleStateMessage {
  std::string state;
  using Described = engine::Fields<&SimpleStateMessage::state>;

  static std::string Of(std::string state) {
    return engine::ToJson(SimpleStateMessage{std::move(state)});
  }
};

// Hands it on as a member of an enumeration. One that the game does not know is left out.
template <class State>
void RaiseState(const engine::Event<State>& event, const std::string& data) {
  const auto message = engine::FromJson<SimpleStateMessage>(data);
  if (const auto state = message ? engine::EnumFrom<State>(message->state) : std::nullopt)
    event.Raise(*state);
}

}  // namespace services

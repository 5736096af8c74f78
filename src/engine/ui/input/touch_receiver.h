#pragma once
#include "engine/scene/template_component.h"

namespace engine {

// Stands on the root of a window. Switched off (SetEnabled), nothing in the window can be touched,
// nor what it covers.
class TouchReceiver : public Component {};
inline const bool TouchReceiverKnown = Know<TouchReceiver>();

}  // namespace engine

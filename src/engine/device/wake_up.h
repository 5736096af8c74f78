#pragma once

namespace engine {

// Ends the rest of the program, so that the next frame runs at once: there is something to be seen
// that neither the player nor the clock brought. Any thread.
void WakeUp();

}  // namespace engine

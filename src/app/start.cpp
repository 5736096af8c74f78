#include "app/start.h"

#include "engine/app/app.h"

namespace app {

void Start(engine::App& program) { program.World().Load("gallery"); }

}  // namespace app

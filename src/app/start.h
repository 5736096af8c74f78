#pragma once
#include "engine/app/app.h"

namespace app {

// What the command line may say beside the engine's own options.
extern const std::vector<engine::KnownOption> Options;

// Brings the game up in a program that has just been made: its services, then its first scene.
void Start(engine::App& program);

}  // namespace app

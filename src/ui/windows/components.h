#pragma once
// Everything of this folder that templates may name. Whoever loads templates includes it once, so
// that the linker keeps components that no code mentions.
#include "ui/windows/back_button.h"
#include "ui/windows/device_specific_component.h"
#include "ui/windows/lockable_windows_manager.h"

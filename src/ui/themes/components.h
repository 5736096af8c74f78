#pragma once
// Everything of this folder that templates may name. Whoever loads templates includes it once, so
// that the linker keeps components that no code mentions.
#include "ui/themes/button_theme_color.h"
#include "ui/themes/global_fade.h"
#include "ui/themes/graphic_theme_color.h"
#include "ui/themes/library/themed_elements.h"

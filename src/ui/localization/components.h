#pragma once
// Everything in this folder that templates may name. localization_controller.cpp includes it: so
// the linker keeps all of it, also what no code mentions.
#include "ui/localization/localized_image.h"
#include "ui/localization/localized_scene_object.h"
#include "ui/localization/transform_arabic_fixer.h"

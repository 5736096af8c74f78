#include <gtest/gtest.h>
#include "ui/localization/sudoku_localization_listener.h"
#include "ui/localization/tmp_fonts_controller.h"
#include "ui/localization/localized_image.h"
#include "ui/localization/localized_scene_object.h"
#include "ui/localization/transform_arabic_fixer.h"

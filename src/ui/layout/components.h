#pragma once
// Everything of this folder that templates may name. Whoever loads templates includes it once, so
// that the linker keeps components that no code mentions.
#include "ui/layout/canvas_scaler_util.h"
#include "ui/layout/center_rect_transform.h"
#include "ui/layout/moving_object.h"
#include "ui/layout/percent_of_parent_height.h"
#include "ui/layout/pixel_perfect_parent_fitter.h"
#include "ui/layout/resolution_depended_object.h"
#include "ui/layout/safe_area_borders.h"
#include "ui/layout/safe_area_content.h"

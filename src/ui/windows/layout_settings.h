/*
 * Each record holds the settings for one way of holding a device. DeviceSpecificValue keeps three
 * of them, picks the one that suits and calls its Apply. A record goes out whole, so what a
 * designer leaves out overwrites the target with the default from here, except for the optional
 * fields. Member names are also the attribute names in templates, so renaming one breaks the
 * templates that use it.
 */
#pragma once
#include <optional>

#include "engine/ui/layout/grid_group.h"
#include "engine/ui/layout/layout_element.h"
#include "engine/ui/layout/line_group.h"
#include "ui/windows/device_specific_value.h"

namespace ui {

// Records of all that a designer may want to be different on another device.

struct LayoutElementSettings {
  // Canvas units; -1 is not set.
  float minWidth = -1, preferredWidth = -1, flexibleWidth = -1;
  float minHeight = -1, preferredHeight = -1, flexibleHeight = -1;
  // Written like the rest, so a record without it sets the element's priority to 0.
  int layoutPriority = 0;

  void Apply(engine::LayoutElement& element) const;
  using Described =
      engine::Fields<&LayoutElementSettings::minWidth, &LayoutElementSettings::preferredWidth,
                     &LayoutElementSettings::flexibleWidth, &LayoutElementSettings::minHeight,
                     &LayoutElementSettings::preferredHeight,
                     &LayoutElementSettings::flexibleHeight,
                     &LayoutElementSettings::layoutPriority>;
};

struct LayoutGroupSettings {
  // Spacing and padding are not optional: a group with spacing 9 in its template gets 0 from a
  // record that names none.
  float spacing = 0;
  engine::Edges padding;
  // What is left out stays as the group has it.
  std::optional<bool> childControlWidth, childControlHeight;
  std::optional<bool> childForceExpandWidth, childForceExpandHeight;

  void Apply(engine::LineGroup& group) const;
  using Described = engine::Fields<
      &LayoutGroupSettings::spacing, &LayoutGroupSettings::padding,
      &LayoutGroupSettings::childControlWidth, &LayoutGroupSettings::childControlHeight,
      &LayoutGroupSettings::childForceExpandWidth, &LayoutGroupSettings::childForceExpandHeight>;
};

struct RectTransformSettings {
  // Left out, these put the node at 0.5, 0.5, whatever anchors and pivot it had in the template.
  engine::Vec2 anchorMin{0.5f, 0.5f}, anchorMax{0.5f, 0.5f}, pivot{0.5f, 0.5f};
  engine::Vec2 sizeDelta, anchoredPosition;

  void Apply(engine::Node& node) const;
  using Described =
      engine::Fields<&RectTransformSettings::anchorMin, &RectTransformSettings::anchorMax,
                     &RectTransformSettings::pivot, &RectTransformSettings::sizeDelta,
                     &RectTransformSettings::anchoredPosition>;
};

// Members need exactly the types of the GridGroup fields they go to, since SetField compares these
// at run time and throws when they differ.
struct GridSettings {
  engine::Edges padding;
  engine::Vec2 cellSize{100, 100}, spacing;
  engine::Alignment childAlignment = engine::Alignment::TopLeft;
  engine::GridGroup::Corner startCorner = engine::GridGroup::Corner::TopLeft;
  engine::Axis startAxis = engine::Axis::Horizontal;
  int columns = 0, rows = 0;  // one of them; 0 for both: as there is room

  void Apply(engine::GridGroup& group) const;
  using Described =
      engine::Fields<&GridSettings::padding, &GridSettings::cellSize, &GridSettings::spacing,
                     &GridSettings::childAlignment, &GridSettings::startCorner,
                     &GridSettings::startAxis, &GridSettings::columns, &GridSettings::rows>;
};

using DeviceSpecificLayoutElementSettings = DeviceSpecificValue<LayoutElementSettings>;
using DeviceSpecificLayoutGroupSettings = DeviceSpecificValue<LayoutGroupSettings>;
using DeviceSpecificRectTransform = DeviceSpecificValue<RectTransformSettings>;
using DeviceSpecificGridLayoutSettings = DeviceSpecificValue<GridSettings>;

}  // namespace ui

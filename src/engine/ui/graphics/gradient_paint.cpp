/*
 * Holds two or three paints and an angle, reads them from text and writes them back. The paints
 * are kept as they are and turned into colours at each Get, where the tint is multiplied in.
 */
#include "engine/ui/graphics/gradient_paint.h"

#include <vector>

namespace engine {

GradientPaint::GradientPaint(const Paint& from, const Paint& to, float angle)
    : _isSet(true), _from(from), _to(to), _angle(angle) {}

GradientPaint::GradientPaint(const Paint& from, const Paint& middle, const Paint& to, float angle)
    : _isSet(true), _from(from), _to(to), _middle(middle), _angle(angle) {}

std::optional<GradientPaint> GradientPaint::Parse(std::string_view text) {
  std::vector<Paint> colors;
  float angle = 90;
  while (!text.empty()) {
    const std::size_t end = std::min(text.find(','), text.size());
    std::string_view part = text.substr(0, end);
    part.remove_prefix(std::min(part.find_first_not_of(' '), part.size()));
    // Steps over the comma, or to the end if there is none. Empty text now means that this part
    // was the last, the only one that may be an angle; a number further ahead is read as a paint.
    // A comma at the very end is ignored.
    text.remove_prefix(std::min(end + 1, text.size()));
    // The angle comes last.
    if (text.empty() && colors.size() >= 2 && ParseNumbers(part, &angle, 1) == 1) break;
    const std::optional<Paint> color = Paint::Parse(part);
    if (!color) return std::nullopt;
    colors.push_back(*color);
  }
  if (colors.size() == 2) return GradientPaint(colors[0], colors[1], angle);
  if (colors.size() == 3) return GradientPaint(colors[0], colors[1], colors[2], angle);
  // No colours, a single one, or more than three.
  return std::nullopt;
}

std::string GradientPaint::ToText() const {
  if (!_isSet) return {};
  std::string text = _from.ToText() + ", ";
  if (_middle) text += _middle->ToText() + ", ";
  // The angle is written even if it is the usual 90.
  return text + _to.ToText() + ", " + NumberText(_angle);
}

Gradient GradientPaint::Get(const Color& tint) const {
  Gradient gradient{_from.Get() * tint, _to.Get() * tint, _angle};
  if (_middle) gradient.Middle = _middle->Get() * tint;
  return gradient;
}

}  // namespace engine

#pragma once
#include <string_view>

namespace engine {
class Text;
}

namespace ui {

struct TextFieldExt {
  // Turns the lines of a wrapped text around, when its characters stand in the order in which they
  // are seen: then its beginning is in the last line. Tags stay whole. True when there was
  // something to do; texts that are in reading order wrap as they should, and are left alone.
  //
  // Takes the field's own text where none is given.
  static bool FixArabicLines(engine::Text& textField, bool isFixArabic = true,
                             std::string_view text = {});
};

}  // namespace ui

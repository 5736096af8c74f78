#pragma once
#include <string>

#include "engine/base/event.h"

namespace ui {

// What windows and modules need to know of the player's language.
class ILocalizationListener {
 public:
  virtual ~ILocalizationListener() = default;

  // The language has changed; with its code.
  engine::Event<const std::string&> LocalizationChanged;

  virtual std::string GetLanguageCode() const = 0;
  virtual std::string GetDefaultLanguageCode() const = 0;
  // Whether it is written from right to left, in whatever script. Windows are mirrored then.
  virtual bool IsArabic() const = 0;
};

}  // namespace ui

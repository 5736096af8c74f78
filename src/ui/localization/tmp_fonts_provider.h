#pragma once
#include <filesystem>
#include <functional>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/event.h"
#include "engine/draw/text/text_layout.h"

namespace ui {

// How every style is written, by its name.
using TmpFontFile = std::map<std::string, engine::TextStyle>;

// The letters for some languages.
struct TmpFontFileMeta {
  std::vector<std::string> Languages;  // their codes: "en", "ptbr"
  std::string FontFileReference;       // what comes with the game: "settings/text_styles.json"
  bool isDynamic = true;               // false: there are better ones to be downloaded
  std::string TolmLink;                // by this name

  using Described = engine::Fields<&TmpFontFileMeta::Languages, &TmpFontFileMeta::FontFileReference,
                                   &TmpFontFileMeta::isDynamic, &TmpFontFileMeta::TolmLink>;
};

struct TmpFontsControllerSettings {
  std::vector<TmpFontFileMeta> Fonts;
  using Described = engine::Fields<&TmpFontsControllerSettings::Fonts>;
};

// What downloaded fonts need of the content client.
class IFontResources {
 public:
  virtual ~IFontResources() = default;
  virtual bool IsResourceCached(const std::string& id) = 0;
  // Where it lies; also looks for a newer one in the background.
  virtual std::optional<std::filesystem::path> GetResourcePath(const std::string& id) = 0;
  // Fetches it. The answer comes when it is there, if it ever is.
  virtual void GetResourcePathAsync(const std::string& id, std::function<void()> onSuccess) = 0;
};

// Finds the letters of a language, downloaded or shipped.
//
// A downloaded bundle holds the fonts themselves, named after their families, and the "TextStyles"
// that use them: {"BodyDefault": {"Font": "Noto Sans Thai", ...}, ...}
class TmpFontsProvider : public engine::Trackable {
 public:
  // Without resources nothing is downloaded.
  TmpFontsProvider(TmpFontsControllerSettings settings, IFontResources* resources)
      : _fontsMetas(std::move(settings.Fonts)), _resources(resources) {}

  // The letters for a language's code; null when nobody has thought of it.
  const TmpFontFileMeta* GetFontFileMeta(std::string_view code) const;

  // What there is now. If the download is still to come, FontsUpdated tells when it has.
  TmpFontFile GetFontFile(const TmpFontFileMeta& meta);
  engine::Event<const TmpFontFileMeta&> FontsUpdated;

 private:
  bool IsFontDownloaded(const TmpFontFileMeta& meta);
  TmpFontFile GetDownloaded(const TmpFontFileMeta& meta);

  const std::vector<TmpFontFileMeta> _fontsMetas;
  IFontResources* _resources;
  std::map<const TmpFontFileMeta*, TmpFontFile> _loadedBundles;
};

}  // namespace ui

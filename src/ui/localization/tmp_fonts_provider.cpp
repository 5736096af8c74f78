#include "ui/localization/tmp_fonts_provider.h"

#include <algorithm>

#include "core/packages/qpk_package_parser.h"
#include "engine/base/json.h"
#include "engine/draw/text/font_library.h"
#include "engine/scene/settings.h"

namespace ui {
namespace {

struct FontPackage {
  std::map<std::string, std::string> Families;  // by the name of the resource
  TmpFontFile Fonts;
  using Described = engine::Fields<&FontPackage::Families, &FontPackage::Fonts>;
};

// Empty unless all of its fonts are good.
TmpFontFile LoadPackage(const std::filesystem::path& path) {
  core::QPKPackageParser package;
  const auto content = package.Initialize(path) ? package.ResourceBytes("fonts") : std::nullopt;
  if (!content) return {};
  const auto described =
      engine::FromJson<FontPackage>(std::string(content->begin(), content->end()));
  if (!described) return {};
  for (const auto& [name, family] : described->Families) {
    auto font = package.ResourceBytes(name);
    if (!font || !engine::FontLibrary::Get().Add(family, std::move(*font))) return {};
  }
  return described->Fonts;
}

}  // namespace

const TmpFontFileMeta* TmpFontsProvider::GetFontFileMeta(std::string_view code) const {
  const auto found = std::ranges::find_if(_fontsMetas, [&](const TmpFontFileMeta& meta) {
    return std::ranges::count(meta.Languages, code) > 0;
  });
  return found == _fontsMetas.end() ? nullptr : &*found;
}

TmpFontFile TmpFontsProvider::GetFontFile(const TmpFontFileMeta& meta) {
  if (!meta.isDynamic && IsFontDownloaded(meta))
    if (TmpFontFile downloaded = GetDownloaded(meta); !downloaded.empty()) return downloaded;
  return engine::LoadSettings<TmpFontFile>(meta.FontFileReference).value_or(TmpFontFile());
}

bool TmpFontsProvider::IsFontDownloaded(const TmpFontFileMeta& meta) {
  if (!_resources) return false;
  if (_resources->IsResourceCached(meta.TolmLink)) return true;
  _resources->GetResourcePathAsync(meta.TolmLink, [self = engine::Ref(this), &meta] {
    if (self) self->FontsUpdated.Raise(meta);
  });
  return false;
}

// Fonts can't be taken back, so that each package is opened once.
TmpFontFile TmpFontsProvider::GetDownloaded(const TmpFontFileMeta& meta) {
  TmpFontFile& loaded = _loadedBundles[&meta];
  const auto path = _resources->GetResourcePath(meta.TolmLink);
  if (loaded.empty() && path) loaded = LoadPackage(*path);
  return loaded;
}

}  // namespace ui

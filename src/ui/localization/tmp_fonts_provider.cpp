/*
 * Finds the entry for a language and loads its styles, from a downloaded bundle if the entry
 * allows one and it is cached, otherwise from the shipped settings. A missing bundle is requested,
 * and FontsUpdated then tells the caller to ask GetFontFile again.
 */
#include "ui/localization/tmp_fonts_provider.h"

#include <algorithm>

#include "core/packages/asset_bundle.h"
#include "engine/base/json.h"
#include "engine/draw/text/font_library.h"
#include "engine/scene/settings.h"

namespace ui {
namespace {

// Empty unless all of its fonts are good.
TmpFontFile LoadBundle(const std::filesystem::path& path) {
  auto bundle = core::AssetBundle::Open(path);
  const auto content = bundle ? bundle->Load("TextStyles") : std::nullopt;
  if (!content) return {};
  const auto styles = engine::FromJson<TmpFontFile>(std::string(content->begin(), content->end()));
  if (!styles) return {};
  // Comes after the styles were read, so that a bundle without usable ones adds no font.
  for (const auto& [name, type] : bundle->Assets()) {
    if (type != "Font") continue;
    auto font = bundle->Load(type, name);
    if (!font || !engine::FontLibrary::Get().Add(name, std::move(*font))) return {};
  }
  return *styles;
}

}  // namespace

const TmpFontFileMeta* TmpFontsProvider::GetFontFileMeta(std::string_view code) const {
  // The first entry that lists the code wins, so their order in the settings matters.
  const auto found = std::ranges::find_if(_fontsMetas, [&](const TmpFontFileMeta& meta) {
    return std::ranges::count(meta.Languages, code) > 0;
  });
  return found == _fontsMetas.end() ? nullptr : &*found;
}

TmpFontFile TmpFontsProvider::GetFontFile(const TmpFontFileMeta& meta) {
  // A bundle that gave nothing falls through to the shipped file.
  if (!meta.isDynamic && IsFontDownloaded(meta))
    if (TmpFontFile downloaded = GetDownloaded(meta); !downloaded.empty()) return downloaded;
  return engine::LoadSettings<TmpFontFile>(meta.FontFileReference).value_or(TmpFontFile());
}

bool TmpFontsProvider::IsFontDownloaded(const TmpFontFileMeta& meta) {
  if (!_resources) return false;
  if (_resources->IsResourceCached(meta.TolmLink)) return true;
  // The answer may come after the provider is gone. `meta` lies in its list, so it may only be
  // touched once `self` has proved to be alive.
  _resources->GetResourcePathAsync(meta.TolmLink, [self = engine::Ref(this), &meta] {
    if (self) self->FontsUpdated.Raise(meta);
  });
  return false;
}

// Fonts can't be taken back, so that each package is opened once.
TmpFontFile TmpFontsProvider::GetDownloaded(const TmpFontFileMeta& meta) {
  TmpFontFile& loaded = _loadedBundles[&meta];
  // Asked even if the bundle is loaded, since this also looks for a newer one. An empty `loaded`
  // means not opened yet or failed, and is tried again.
  const auto path = _resources->GetResourcePath(meta.TolmLink);
  if (loaded.empty() && path) loaded = LoadBundle(*path);
  return loaded;
}

}  // namespace ui

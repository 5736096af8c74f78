/*
 * Fetches the bundle of a tournament, opens it on demand and takes it back out of use.
 * DownloadTournamentResources leaves the raw bytes in _content; LoadBundleData turns them into
 * _assets and _current and registers the texts. Unload undoes that but leaves the download, while
 * ClearAllData drops the download too. The ids of downloaded bundles are stored, so that those of
 * another app version can be removed at the next start.
 */
#include "tournaments/league/tournaments_resource_loader.h"

#include "core/util/collection_extensions.h"
#include "engine/device/system.h"
#include "tournaments/league/tournaments_analytics.h"
#include "ui/localization/localization_controller.h"
#include "ui/windows/i_windows_manager.h"

namespace tournaments {
namespace {

constexpr const char* VersionKey = "TournamentsAppVersion";
constexpr const char* CachedResourcesKey = "TournamentsCachedResources";
constexpr const char* TextsType = "Tournaments";
const ui::BundleAssets::Module TournamentAssets{"tournament/", "tournaments"};

// The record as it stands in the bundle.
struct BundleDataFile {
  struct Screens {
    ui::DeviceTemplates phone, tablet;
    using Described = engine::Fields<&Screens::phone, &Screens::tablet>;
  };
  Screens UiScreenSettings;
  std::vector<std::string> TutorialPages;
  std::string AwardPageTemplate;
  using Described =
      engine::Fields<&BundleDataFile::UiScreenSettings, &BundleDataFile::TutorialPages,
                     &BundleDataFile::AwardPageTemplate>;
};

// Empty when the bundle has none of that name.
engine::TemplateRef Find(const ui::BundleAssets& assets, const std::string& name) {
  auto found = assets.Find(name);
  return found && found->CanBeMade() ? engine::TemplateRef(std::move(found))
                                     : engine::TemplateRef();
}

}  // namespace

std::shared_ptr<const TournamentsBundleData> TournamentsBundleData::Load(
    core::AssetBundle& package, const ui::BundleAssets& assets) {
  // The windows must be complete for both phone and tablet, whichever device this is, or the
  // bundle is refused.
  auto file = package.LoadRecord<BundleDataFile>("TournamentsBundleData");
  if (!file) return nullptr;
  auto& [phone, tablet] = file->UiScreenSettings;
  if (!assets.FindAll(phone) || !assets.FindAll(tablet)) return nullptr;
  auto data = std::make_shared<TournamentsBundleData>();
  data->UiScreenSettings =
      std::make_shared<ui::UiSceneSettings>(std::move(phone), std::move(tablet));
  // A page that is not found goes in as an empty reference, and the check at the end then refuses
  // the whole bundle.
  for (const std::string& page : file->TutorialPages)
    data->TutorialPages.push_back(Find(assets, page));
  data->AwardPageTemplate = Find(assets, file->AwardPageTemplate);
  data->Localization = ui::LocalizationTextFiles::FromBundle(package);
  // The test for no pages is needed beside all_of, which is true for an empty list.
  const bool isWhole =
      data->AwardPageTemplate && !data->Localization.FilesList.empty() &&
      !data->TutorialPages.empty() &&
      std::ranges::all_of(data->TutorialPages, &engine::TemplateRef::operator bool);
  return isWhole ? data : nullptr;
}

// Downloads --------------------------------------------------------------------------------------

TournamentsResourceLoader::TournamentsResourceLoader(const TournamentsInitializationData& data)
    : _services(data), _cached(data.DataProvider.GetValue<CachedResources>(CachedResourcesKey)) {
  RemoveOfEarlierVersions();
}

// Their windows may not fit this one.
void TournamentsResourceLoader::RemoveOfEarlierVersions() {
  core::IDataProvider& data = _services.DataProvider;
  const std::string version = engine::system_info::AppVersion();
  if (data.GetValue<std::string>(VersionKey) == version) return;
  // The list is emptied while its old ids are walked, and the empty list is saved before the new
  // version is noted.
  for (const std::string& id : std::exchange(_cached.Resources, {}))
    _services.ResourcesProvider.InvalidateResource(id);
  SaveCached();
  data.SetValue(VersionKey, version);
}

void TournamentsResourceLoader::SaveCached() {
  _services.DataProvider.SetValue(CachedResourcesKey, _cached);
}

std::string TournamentsResourceLoader::GetResourceName(const TournamentResponse& tournament) const {
  const bool isNamed = tournament.info && !tournament.info->tolm.empty();
  return isNamed ? tournament.info->tolm : _services.Settings.DefaultBundleDataName;
}

void TournamentsResourceLoader::DownloadTournamentResources(const TournamentResponse& tournament,
                                                            std::function<void()> onDownloaded) {
  // The callback of a call that is turned away here is dropped, not queued.
  if (!_loadingId.empty()) return;
  const std::string id = GetResourceName(tournament);
  const std::string name = tournament.info ? tournament.info->name : "";
  if (id.empty()) return TournamentsAnalytics::DownLoadError(name);
  _loadingId = id;
  _onDownloaded = std::move(onDownloaded);
  const engine::Ref self(this);
  // The answer may come when the loader is gone, hence the weak reference and the copies of id and
  // name. A failure is reported even then. It clears _loadingId only if that still names this
  // download, since another may have started after ClearAllData.
  _services.ResourcesProvider.GetResourceAsBytesArray(
      id,
      {.OnSuccess =
           [=](const engine::Bytes& content) {
             if (self) self->OnDownloaded(id, name, content);
           },
       .OnFailed =
           [=] {
             TournamentsAnalytics::DownLoadError(name);
             if (self && self->_loadingId == id) self->_loadingId.clear();
           }},
      0);
}

void TournamentsResourceLoader::OnDownloaded(const std::string& id, const std::string& name,
                                             const engine::Bytes& content) {
  // Noted before it is known whether the bundle is wanted, so that it stands in the list for as
  // long as it lies among the downloads. UnloadTolmResource strikes it out again.
  if (core::AddOnce(_cached.Resources, id)) SaveCached();
  if (content.empty()) TournamentsAnalytics::ContentError(name);
  // ClearAllData may have run meanwhile. If "a" arrives while _loadingId is "b", "a" is thrown
  // away and the download of "b" goes on. Empty content is thrown away too, and the callback is
  // not called.
  const bool isWanted = _loadingId == id;
  if (isWanted) _loadingId.clear();
  if (!isWanted || content.empty()) return UnloadTolmResource(id);
  Unload();  // a banner may have kept the last one
  _id = id;
  _content = content;
  // The callback is taken out of the member before it runs, so it may start another download that
  // sets a new one.
  std::exchange(_onDownloaded, {})();
}

void TournamentsResourceLoader::UnloadTolmResource(const std::string& id) {
  if (id.empty()) return;
  _services.ResourcesProvider.InvalidateResource(id);
  if (std::erase(_cached.Resources, id) > 0) SaveCached();
}

// The present one --------------------------------------------------------------------------------

bool TournamentsResourceLoader::LoadBundleData(const std::string& tournamentName) {
  // A repeated call is harmless: with a bundle ready it gives true and registers nothing twice.
  // With neither a bundle nor bytes it gives false.
  if (_current || _content.empty()) return _current != nullptr;
  auto package = core::AssetBundle::Open(std::exchange(_content, {}));
  if (package) _assets = ui::BundleAssets::Load(*package, TournamentAssets);
  if (_assets) _current = TournamentsBundleData::Load(*package, *_assets);
  // The damaged download is invalidated as well, so that the next attempt does not get the same
  // bytes from here.
  if (!_current) {
    TournamentsAnalytics::ContentError(tournamentName);
    ClearAllData();
    return false;
  }
  ui::LocalizationController& texts = _services.Localization;
  auto own = std::make_unique<ui::AdditionalLocalizationTextFileProvider>(
      TextsType, TextsType, _current->Localization, 0);
  // Has to be done before the provider is moved into the controller on the next line.
  own->Initialize(texts.GetActual());
  texts.TryAddAdditionalProvider(std::move(own));
  return true;
}

void TournamentsResourceLoader::ClearAllData() {
  // Without this id a download still on its way counts as unwanted when it arrives.
  _loadingId.clear();
  _content.clear();
  Unload();
  UnloadTolmResource(std::exchange(_id, {}));
}

void TournamentsResourceLoader::Unload() {
  // The texts were registered only if _current was made. _assets is handled apart below, because
  // it can exist without _current when the record in the bundle was refused. The settings are
  // needed for their own removal, so _current is reset after it.
  if (_current) {
    _services.Localization.TryRemoveProvider(TextsType);
    if (ui::IWindowsManager* windows = _services.GetWindowsManager())
      windows->RemoveSceneSettings(*_current->UiScreenSettings);
  }
  _current.reset();
  if (_assets) _assets->WithdrawPictures();
  _assets.reset();
}

}  // namespace tournaments

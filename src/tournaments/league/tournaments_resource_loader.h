#pragma once
#include <functional>

#include "tournaments/league/tournaments_contracts.h"
#include "ui/localization/localization_text_files.h"
#include "ui/windows/bundle_assets.h"
#include "ui/windows/ui_scene_settings.h"

namespace tournaments {

// What a tournament looks like, out of its bundle. docs/content.md tells how one is written.
struct TournamentsBundleData {
  std::shared_ptr<ui::UiSceneSettingsBase> UiScreenSettings;  // the templates of its windows
  std::vector<engine::TemplateRef> TutorialPages;             // one or more
  engine::TemplateRef AwardPageTemplate;  // a trophy, where the player has won several
  ui::LocalizationTextFiles Localization;

  // Null, and a line in the log, when something is missing or damaged.
  static std::shared_ptr<const TournamentsBundleData> Load(core::AssetBundle& package,
                                                           const ui::BundleAssets& assets);
};

// Brings the bundle of the present tournament, and has it ready for as long as it is wanted.
class TournamentsResourceLoader : public engine::Trackable {
 public:
  explicit TournamentsResourceLoader(const TournamentsInitializationData& data);
  ~TournamentsResourceLoader() override {
    if (_assets) _assets->WithdrawPictures();
  }

  // Nothing while another one is on its way. After a failure it is for the next reply to try again.
  void DownloadTournamentResources(const TournamentResponse& tournament,
                                   std::function<void()> onDownloaded);
  // Makes ready what was downloaded last: its windows, pictures and texts can be used from then on.
  // False when there is nothing, or when it is damaged. Reports call the tournament by its name.
  bool LoadBundleData(const std::string& tournamentName);
  // Null when there is none ready.
  const TournamentsBundleData* CurrentBundleData() const { return _current.get(); }
  void ClearAllData();

 private:
  // The bundles that lie among the downloads.
  struct CachedResources {
    std::vector<std::string> Resources;
    using Described = engine::Fields<&CachedResources::Resources>;
  };
  void RemoveOfEarlierVersions();
  std::string GetResourceName(const TournamentResponse& tournament) const;
  void OnDownloaded(const std::string& id, const std::string& name, const engine::Bytes& content);
  void UnloadTolmResource(const std::string& id);
  void SaveCached();
  void Unload();

  const TournamentsInitializationData& _services;
  CachedResources _cached;
  std::string _loadingId;  // of the one that is on its way
  std::function<void()> _onDownloaded;

  std::string _id;         // of the one that is here; empty when there is none
  engine::Bytes _content;  // until it is made ready
  std::shared_ptr<const ui::BundleAssets> _assets;
  std::shared_ptr<const TournamentsBundleData> _current;
};

}  // namespace tournaments

#pragma once
#include "awards/pictures/graphics_packages.h"
#include "core/content/content_source.h"
#include "services/device/lumo_utils.h"
#include "services/session/lumo_app_controller.h"

namespace awards {

// Downloads the pictures of events' awards, as soon as there are awards without: first it is told a
// host, then for some awards at a time which packages they are in, and then come those. What fails
// is tried again, ever more rarely, and then when the next session begins or an award is won.
class AwardGraphicsLoader : public engine::Component {
 public:
  // What it works with; all of it outlives it.
  struct Services {
    std::string Url;  // of the events' server; empty: there is none
    AwardsManager& Awards;
    GraphicsPackages& Packages;
    const core::IJsonProvider& Json;
    services::ILumoAppController& App;
    const services::LumoUtils& Device;
  };
  void Initialize(const Services& services);

  // By the awards' ids. A failure may be followed by the picture.
  engine::Event<const std::string&> AwardLoaded, AwardLoadFail;

  bool IsReachable() const { return core::WebTransfer::IsReachable(_services->Url); }
  // Whether one of the two will tell of it.
  bool AwardInLoadOrQueue(const std::string& id) const;
  void TryLoadAwards();

 private:
  using Ids = std::vector<std::string>;
  // All that happens from one stop to the next. An answer that comes after the stop is still taken,
  // but has no part in what was begun since, and nothing is tried again for it.
  struct Run {
    bool IsStopped = false;
    Ids Batch, Queue;  // the awards that are asked for now, and those that follow
  };
  using RunPtr = std::shared_ptr<Run>;

  void OnSessionStateChanged(services::LumoSessionState state);
  void StopLoadingAwards();
  void LoadNext(const RunPtr& run);
  engine::Routine LoadBatch(RunPtr run);
  // Until there is an answer, or there were too many failures.
  template <class Reply>
  engine::RoutineFor<std::optional<Reply>> Ask(RunPtr run, std::string path);
  engine::Routine LoadPackage(RunPtr run, AwardsGraphicPackage package);
  void Fail(const RunPtr& run, const Ids& ids);

  std::optional<Services> _services;
  std::optional<core::ContentSource> _source;
  std::string _host;  // of the packages; empty until it is known
  RunPtr _run = std::make_shared<Run>();

 public:
  using Described = engine::Fields<>;
};

}  // namespace awards

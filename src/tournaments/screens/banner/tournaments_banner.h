#pragma once
#include "tournaments/league/tournaments_controller.h"
#include "tournaments/screens/banner/tournaments_banner_view.h"
#include "ui/kit/base_banner.h"

namespace tournaments {

// The present tournament's place on the start screen. It stays after the end until the player knows
// how that was; then the next tournament may come.
class TournamentsBanner : public ui::BaseBanner {
 private:
  void OnInitialize() override;
  void OnShow() override;
  void UpdateBannerState() override;
  void OnSubscribe() override;
  void OnUnsubscribe() override;
  void OnFocused() override;
  void OnStateUpdated() override;

  ui::BannerState StateOf(const TournamentEvent& tournament) const;
  void HideBanner();
  bool HasView(const TournamentEvent& tournament);
  void DestroyView();

  engine::Ref<TournamentsController> _controller;  // none where there are no tournaments
  bool _isAllowed = false;  // since its screen came there was something to show
  engine::Ref<TournamentsBannerView> _view;
  std::string _viewId;  // of the tournament that it was made for

 public:
  using Described = engine::Extends<BaseBanner>;
};
inline const bool TournamentsBannerKnown = engine::Know<TournamentsBanner>();

}  // namespace tournaments

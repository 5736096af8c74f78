#pragma once
#include "engine/ui/canvas_group.h"
#include "engine/ui/graphics/image.h"

namespace tournaments {

// A trophy that the player has won.
class TournamentsAwardPageView : public engine::Component {
 public:
  // The resource with its picture. Something turns in its place until that is there.
  void Show(const std::string& medalId);
  void Clear();

 private:
  void ShowPicture(const engine::Sprite& picture);

  engine::Ref<engine::Image> _award;
  engine::Ref<engine::Node> _loader;
  engine::Ref<engine::CanvasGroup> _starsContainer;  // with the trophy in it
  std::string _medalId;

 public:
  using Described =
      engine::Fields<&TournamentsAwardPageView::_award, &TournamentsAwardPageView::_loader,
                     &TournamentsAwardPageView::_starsContainer>;
};
inline const bool TournamentsAwardPageViewKnown = engine::Know<TournamentsAwardPageView>();

}  // namespace tournaments

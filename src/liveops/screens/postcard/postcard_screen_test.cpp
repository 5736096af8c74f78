#include "liveops/screens/postcard/postcard_screen_vc.h"
#include "liveops/screens/test_event_screens.h"
#include "ui/controls/fade_animation.h"
#include "ui/controls/stitches.h"
#include "ui/localization/components.h"
#include "ui/themes/library/themed_elements.h"

namespace liveops {
namespace {

class PostcardScreenTest : public EventScreensTest {
 protected:
  void OpenPostcards(const std::vector<int>& stages) {
    OpenEvent(LiveOpsEventType::postcard, "PostcardScreenVc event/postcards", stages);
  }
};

TEST_F(PostcardScreenTest, Opens) {
  OpenPostcards({4, 9});
  Show();
  Top<PostcardScreenVc>();
}

}  // namespace
}  // namespace liveops

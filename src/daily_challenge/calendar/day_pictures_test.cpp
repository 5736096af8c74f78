/*
 * Tests that the calendar's months ask for pictures of solved days, draw them once they have come
 * and let go of them when they are out of sight. The fixture is itself the provider of pictures:
 * it keeps the requests instead of answering them, so a test decides when an answer comes. A test
 * calls Open once, then Show, and looks at the result with Asked, Answer and HasPicture. Drawing
 * goes into a bitmap, of which one pixel tells whether a day has its picture.
 */
#include "core/container/project_context.h"
#include "daily_challenge/calendar/daily_challenge_calendar_months.h"
#include "daily_challenge/progress/test_daily_challenge.h"
#include "engine/draw/test_picture.h"

namespace daily_challenge {
namespace {

using engine::Bitmap;
using engine::DateTime;
using engine::Sprite;

// It is noon on the 19th of May 2026. The 17th, the 18th and the 3rd of April are solved.
class DayPicturesTest : public DailyChallengeTest, protected IDailyChallengeLevelPreviewProvider {
 protected:
  struct Project : core::ProjectContext {
    // InitContainer takes no arguments, so it finds the fixture through this pointer, which must
    // be set before Make runs.
    static inline DayPicturesTest* Test = nullptr;
    void InitContainer() override {
      Bind<DailyChallengeSettings>(&Test->settings);
      Bind<DailyChallengeCalendarDataController>(&Test->calendar);
      Bind<IDailyChallengeLevelPreviewProvider>(Test);
    }
  };

  DayPicturesTest() {
    for (const DateTime& day : {Day(4, 3), Day(5, 17), Day(5, 18)})
      store.UpdateProgressForDay(day, 1);
    calendar.ForgetLevel();
    Project::Test = this;
    core::ProjectContext::Make = [] { engine::Node::MakeRoot().Add<Project>(); };
  }
  // Make is static and outlives the fixture; left in place, it would let a later project bind
  // members of a dead test.
  ~DayPicturesTest() override { core::ProjectContext::Make = {}; }

  void Open(bool hasPictures) {
    settings.UseCustomImagesForDays = hasPictures;
    engine::Node& node = engine::Node::MakeRoot();
    node.SetSizeDelta({Width, Height});
    months = &node.Add<DailyChallengeCalendarMonths>();
  }
  // The month before this one is 1 earlier.
  void Show(int earlier) {
    // Index 0 is the oldest month: with n months, Show(0) takes n - 1 and Show(1) takes n - 2.
    months->Show(int(calendar.GetMonthsData().size()) - 1 - earlier);
    Draw();
  }
  Bitmap Draw() {
    return engine::Drawn(Width, Height, [this](engine::Painter& painter) {
      // The months draw around their own middle, so the origin moves to the middle of the bitmap.
      painter.PushTransform(engine::Matrix::Move({Width / 2, Height / 2}));
      months->OnDraw(painter);
      painter.PopTransform();
    });
  }
  // Whether a day of the month that is shown has its picture, which is red.
  bool HasPicture(const DateTime& day) {
    const engine::Vec2 place = months->Page().PlaceOf(day).Center();
    const Bitmap drawn = Draw();
    // Places count from the middle with y going up, rows from the top. The halves of 329 and 235
    // are cut to 164 and 117, so a place of (10, 20) is row 97, column 174.
    const auto row = std::size_t(Height / 2 - place.Y), column = std::size_t(Width / 2 + place.X);
    const engine::Pixel pixel = drawn.Pixels[row * Width + column];
    return pixel.R == 255 && pixel.G == 0 && pixel.B == 0;
  }

  void GetCalendarDayLevelPreview(const DateTime& day,
                                  std::function<void(const Sprite&)> onComplete) override {
    asked.emplace_back(day, std::move(onComplete));
  }
  void GetWinScreenLevelPreview(const DateTime&, std::function<void(const Sprite&)>) override {}
  // Answers what was asked first; then nobody but the calendar has the picture.
  std::weak_ptr<engine::SpriteContent> Answer() {
    const Sprite picture = Sprite::FromPixels(1, 1, {255, 0, 0, 255});
    // Needs an open request. The callback is moved out and dies with this statement, so nothing it
    // holds can keep the picture alive.
    std::exchange(asked.front().second, {})(picture);
    asked.erase(asked.begin());
    return picture.Content();
  }
  std::string Asked() const {
    std::string days;
    for (const auto& [day, answer] : asked)
      days += std::to_string(day.Month()) + "/" + std::to_string(day.Day()) + " ";
    return days;
  }

  static DateTime Day(int month, int day) { return DateTime::FromParts(2026, month, day); }

  static constexpr int Width = 329, Height = 235;
  engine::World world;
  DailyChallengeDataController store{settings, provider};
  // Built from store, so it must be declared after it.
  DailyChallengeCalendarDataController calendar{store};
  DailyChallengeCalendarMonths* months = nullptr;
  std::vector<std::pair<DateTime, std::function<void(const Sprite&)>>> asked;
};

TEST_F(DayPicturesTest, SolvedDaysShowTheirLevelsAsLongAsTheyAreInSight) {
  Open(true);
  Show(0);
  EXPECT_EQ(Asked(), "5/17 5/18 ");
  const auto picture = Answer();
  EXPECT_TRUE(HasPicture(Day(5, 17)));
  EXPECT_FALSE(HasPicture(Day(5, 18))) << "it is yet to come";
  Show(0);
  // The 18th is listed once although May was shown twice: a request that is still open is not
  // repeated.
  EXPECT_EQ(Asked(), "5/18 ") << "the other one is there";

  Show(1);
  EXPECT_EQ(Asked(), "5/18 4/3 ");
  EXPECT_TRUE(picture.expired());
  // The oldest open request is that of the 18th of May, whose month is no longer shown. The next
  // Answer is for April.
  EXPECT_TRUE(Answer().expired()) << "it came too late";
  const auto april = Answer();
  EXPECT_TRUE(HasPicture(Day(4, 3)));
  months->Owner().SetActive(false);
  EXPECT_TRUE(april.expired());
}

TEST_F(DayPicturesTest, WithoutTheSettingNothingIsAskedFor) {
  Open(false);
  Show(0);
  EXPECT_EQ(Asked(), "");
}

}  // namespace
}  // namespace daily_challenge

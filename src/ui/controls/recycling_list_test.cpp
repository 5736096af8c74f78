#include "ui/controls/recycling_list.h"

#include "engine/ui/layout/line_group.h"
#include "engine/ui/layout/size_fitter.h"
#include "engine/ui/test_screen.h"

namespace ui {
namespace {

using engine::Input;
using engine::Node;
using engine::Vec2;

// Each row has the number of its entry for an id.
struct Entries : IScrollerDataProvider {
  std::vector<float> Heights;
  int Filled = 0;

  int GetCount() const override { return static_cast<int>(Heights.size()); }
  float GetHeight(int index) const override { return Heights[index]; }
  const engine::Template* GetItemReference(int index) const override {
    static const auto even =
        engine::Template::Parse("<node at='top-stretch'><node id='even'/></node>", "even", nullptr);
    static const auto odd =
        engine::Template::Parse("<node at='top-stretch'><node id='odd'/></node>", "odd", nullptr);
    return index % 2 ? odd.get() : even.get();
  }
  void FillItem(Node& row, int index) override {
    EXPECT_TRUE(row.Find(index % 2 ? "odd" : "even"));
    EXPECT_FLOAT_EQ(row.Size().Y, Heights[index]);
    row.Id = std::to_string(index);
    ++Filled;
  }
};

class RecyclingListTest : public engine::TestScreen {
 protected:
  template <class View>
  View& MakeView(float x, const std::string& view) {
    const auto made = engine::Template::Parse(
        "<node fill=''>" + view + "<node id='_content' at='top-stretch' size='0'/></node>", "view",
        nullptr);
    return *made->Instantiate<View>(&Place({x, 0, 150, 400}));
  }

  struct Row {
    std::string Id;
    float Top, Height;
  };
  // The rows in the window, from above.
  static std::vector<Row> Seen(const engine::ScrollView& view) {
    std::vector<Row> rows;
    const engine::Rect window = view.Viewport().WorldBounds();
    for (const Node* row : view.Content().Children()) {
      const engine::Rect place = row->WorldBounds();
      const float inside = std::min(place.Max().Y, window.Max().Y) - std::max(place.Y, window.Y);
      if (row->IsActive() && inside > 0.5f)
        rows.push_back({row->Id, window.Max().Y - place.Max().Y, place.Height});
    }
    return rows;
  }

  Entries entries;
};

// The same fingers and wheels move a plain list, which has all its rows.
class RecyclingListBesidePlainListTest : public RecyclingListTest {
 protected:
  RecyclingListBesidePlainListTest() {
    for (int i = 0; i < 5000; ++i) entries.Heights.push_back(static_cast<float>(20 + i * 37 % 190));
    plain.Content().Add<engine::VerticalGroup>().SetExpands(true, false);
    plain.Content().Add<engine::SizeFitter>().SetFit(engine::SizeFitter::Fit::Free,
                                                     engine::SizeFitter::Fit::Preferred);
    for (int i = 0; i < entries.GetCount(); ++i)
      Node::Make(std::to_string(i), &plain.Content()).SetHeight(entries.Heights[i]);
    list.UpdateScroll(entries);
    Watch(1);
  }

  void Watch(int frames, double seconds = 1.0 / 60) {
    for (int i = 0; i < frames && !HasFailure(); ++i) {
      engine::Clock::Get().Advance(seconds - 1.0 / 60);
      Frame();
      Compare();
    }
  }
  void Compare() const {
    const std::vector<Row> wanted = Seen(plain), seen = Seen(list);
    ASSERT_GT(seen.size(), 0u);
    ASSERT_EQ(seen.size(), wanted.size()) << "at " << plain.ContentPosition().Y;
    for (std::size_t i = 0; i < seen.size(); ++i) {
      ASSERT_EQ(seen[i].Id, wanted[i].Id);
      ASSERT_NEAR(seen[i].Top, wanted[i].Top, 0.2f) << "row " << seen[i].Id;
      ASSERT_FLOAT_EQ(seen[i].Height, wanted[i].Height) << "row " << seen[i].Id;
    }
  }
  void Drag(float way, int frames) {
    const Vec2 start{75, way > 0 ? 10.0f : 390.0f}, beside{200, 0};
    for (const int finger : {1, 2}) Input::Get().Press(finger, start + beside * (finger - 1));
    Vec2 place = start;
    for (int i = 0; i < frames; ++i) {
      place.Y += way / static_cast<float>(frames);
      for (const int finger : {1, 2}) Input::Get().Move(finger, place + beside * (finger - 1));
      Watch(1);
    }
    for (const int finger : {1, 2}) Input::Get().Release(finger, place + beside * (finger - 1));
  }
  void Wheel(float notches) {
    for (const float x : {75.0f, 275.0f}) Input::Get().Wheel({x, 200}, {0, notches});
  }
  void JumpTo(float part) {
    list.SetNormalizedPosition({0, part});
    plain.SetNormalizedPosition({0, part});
    Watch(1);
  }

  RecyclingList& list = MakeView<RecyclingList>(0, "<RecyclingList/>");
  engine::ScrollView& plain = MakeView<engine::ScrollView>(200, "<ScrollView edge='Clamped'/>");
};

TEST_F(RecyclingListBesidePlainListTest, LooksTheSameHoweverItIsScrolled) {
  Drag(300, 20);
  Watch(30);
  EXPECT_GT(list.ContentPosition().Y, 300) << "it goes on after the finger is off";
  for (const float part : {0.5f, 0.502f, 0.9f, 0.0f, 0.4999f, 0.5f, 1.0f, 0.3f}) {
    JumpTo(part);
    for (const float way : {380.0f, -380.0f, 100.0f}) {
      Drag(way, 3);
      Watch(3);
      Watch(2, 0.4);  // a flick, and then the machine is busy for a moment
      Watch(10);
    }
    for (const float notches : {-1.0f, -30.0f, 7.0f, 60.0f}) {
      Wheel(notches);
      Watch(12);
    }
  }
  // Towards either end, and against it.
  for (const float way : {-380.0f, 380.0f}) {
    JumpTo(way > 0 ? 0.0005f : 0.9995f);
    for (int i = 0; i < 5; ++i) {
      Drag(way, 4);
      Watch(20);
    }
    EXPECT_EQ(list.NormalizedPosition().Y, way > 0 ? 0 : 1);
  }
  EXPECT_LT(list.Content().Children().size(), 70u) << "rows are used again";
  entries.Filled = 0;
  Watch(5);
  EXPECT_EQ(entries.Filled, 0);
}

TEST_F(RecyclingListTest, ShowsWhatIsNewWhereItWasScrolledTo) {
  RecyclingList& list = MakeView<RecyclingList>(0, "<RecyclingList/>");
  const auto seen = [&] {
    Frame();
    std::string ids;
    for (const Row& row : Seen(list)) ids += row.Id + " ";
    return ids;
  };
  list.UpdateScroll(entries);
  EXPECT_EQ(seen(), "") << "nothing to show";

  entries.Heights.assign(1000, 100);
  list.UpdateScroll(entries);
  EXPECT_EQ(seen(), "0 1 2 3 ");
  list.SetContentPosition({0, 50'000});
  EXPECT_EQ(seen(), "500 501 502 503 ");
  entries.Heights.assign(1000, 200);
  list.UpdateScroll(entries);
  EXPECT_EQ(seen(), "250 251 ");

  // In a wider window rows may have other heights; in a higher one there are more of them.
  entries.Heights.assign(1000, 100);
  for (const Vec2 size : {Vec2{300, 400}, Vec2{300, 900}}) {
    list.Owner().Parent()->SetSize(size);
    EXPECT_EQ(list.SecondsUntilDue(), 0) << "it does not wait for a touch";
    Frame();
  }
  EXPECT_EQ(seen(), "500 501 502 503 504 505 506 507 508 ");

  entries.Heights.assign(10, 100);
  list.UpdateScroll(entries);
  EXPECT_EQ(seen(), "1 2 3 4 5 6 7 8 9 ") << "there is no more below";
  entries.Heights.assign(2, 100);
  list.UpdateScroll(entries);
  EXPECT_EQ(seen(), "0 1 ");
  list.Release();
  EXPECT_EQ(seen(), "");
}

TEST_F(RecyclingListTest, TheOthersMakeRoomForAnEntryOnItsWay) {
  RecyclingList& list = MakeView<RecyclingList>(0, "<RecyclingList/>");
  entries.Heights.assign(1000, 50);
  list.UpdateScroll(entries);
  list.MoveTo(list.PlaceOf(100));
  const auto seen = [&] {
    std::string rows;
    for (const Row& row : Seen(list)) rows += row.Id + ":" + std::to_string(int(row.Top)) + " ";
    return rows;
  };
  const struct {
    RecyclingList::Carried Entry;
    const char* Rows;
  } cases[] = {
      {{104, 102, 0.5f}, "100:0 101:50 102:125 103:175 105:250 106:300 107:350 "},
      {{102, 104, 0.5f}, "100:0 101:50 103:125 104:175 105:250 106:300 107:350 "},
      {{102, 990, 1}, "100:0 101:50 103:100 104:150 105:200 106:250 107:300 108:350 "},
      {{1, 990, 0.2f}, "100:-10 101:40 102:90 103:140 104:190 105:240 106:290 107:340 108:390 "},
      {{}, "100:0 101:50 102:100 103:150 104:200 105:250 106:300 107:350 "},
  };
  for (const auto& [entry, rows] : cases) {
    list.Carry(entry);
    EXPECT_EQ(seen(), rows);
  }
  list.MoveTo(list.PlaceOf(999));
  EXPECT_EQ(seen().substr(0, 6), "992:0 ") << "there is no more below";
}

}  // namespace
}  // namespace ui

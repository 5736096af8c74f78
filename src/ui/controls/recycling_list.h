#pragma once
#include <map>
#include <vector>

#include "engine/scene/template.h"
#include "engine/ui/controls/scroll_view.h"

namespace ui {

// What a long list consists of.
class IScrollerDataProvider {
 public:
  virtual ~IScrollerDataProvider() = default;
  virtual int GetCount() const = 0;
  // Asked for every entry at once, so it must be known without the row.
  virtual float GetHeight(int index) const = 0;
  // What the row is made from. Rows of the same template take each other's place.
  virtual const engine::Template* GetItemReference(int index) const = 0;
  // The row is active and has its size. It may have shown another entry before.
  virtual void FillItem(engine::Node& row, int index) = 0;
};

// A list as long as you like: there are rows only where they are seen, and a little around. What
// goes out on one side comes in again on the other with the next entry.
//
//   <node id="_list"><RecyclingList/><ClipArea/>
//     <node id="_content" at="top-stretch" size="0"/>
//   </node>
class RecyclingList : public engine::ScrollView {
 public:
  RecyclingList() { edge = Edge::Clamped; }

  // Whenever there is something else to show; the list stays where it has been scrolled to. It asks
  // the provider until the next Release.
  void UpdateScroll(IScrollerDataProvider& provider);
  void Release();  // no rows any more
  // The same where there are as many entries as before, and as high: rows stay as they are, and
  // what moves in them goes on.
  void Refill();

  // The row of an entry; null while it has none.
  engine::Node* RowOf(int index) const;
  // Where the content stands when an entry is the first one in the window, or as near to that as
  // the ends allow.
  float PlaceOf(int index) const;
  // Moves the content there at once, also while the player can't.
  void MoveTo(float place);

  // An entry is on its way to the place of another, and has come so far: 0 to 1. Those between make
  // room for it; they may be 100 high. Its own row is not seen: whoever carries it shows one.
  struct Carried {
    int From = -1, To = -1;
    float Part = 0;
  };
  void Carry(const Carried& entry);  // {}: none any more

  void OnLateUpdate() override;
  double SecondsUntilDue() const override;

 private:
  static constexpr float AdditionalOffset = 100;  // how far beyond the window there are rows
  struct Row {
    engine::Node* Item;
    const engine::Template* Kind;
  };

  void Fill();
  void Show(int index);
  void Put(engine::Node& row, int index) const;
  void HideAllBut(int topIndex, int endIndex);
  float TopOf(int index) const;

  IScrollerDataProvider* _scrollerDataProvider = nullptr;
  std::vector<float> _tops{0};  // of all entries, from the content's top; the last one is its end
  float endSpace = 0;           // behind the last entry

  Carried _carried;
  engine::Vec2 _viewSize;       // the window that it was filled for
  std::map<int, Row> _objects;  // the rows that there are, by their entries
  std::map<const engine::Template*, std::vector<engine::Node*>> _pools;  // hidden rows

 public:
  using Described = engine::Extends<ScrollView, &RecyclingList::endSpace>;
};
inline const bool RecyclingListKnown = engine::Know<RecyclingList>();

}  // namespace ui

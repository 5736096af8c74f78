#pragma once
#include <deque>
#include <functional>

namespace stats {

// What is still to be shown of a tournament for its pictures, slide by slide.
class TournamentsScreenCastHelper {
 public:
  struct SlideAction {
    std::function<void()> Action;
    int Slide = -1;  // from 0
  };

  static void AddActionWithSlides(const std::function<void()>& action, int slides) {
    for (int slide = 0; slide < slides; ++slide) _actions.push_back({action, slide});
  }
  // Takes the next one; without an action where there is none.
  static SlideAction GetAction() {
    if (_actions.empty()) return {};
    SlideAction next = std::move(_actions.front());
    _actions.pop_front();
    return next;
  }
  static void Clear() { _actions.clear(); }

 private:
  static inline std::deque<SlideAction> _actions;
};

}  // namespace stats

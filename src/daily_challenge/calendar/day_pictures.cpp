/*
 * Keeps one picture for each day in sight and asks the game only for days that were not there
 * before. Show swaps the set, Take fills in answers as they arrive, and Of reads them.
 */
#include "daily_challenge/calendar/day_pictures.h"

#include <utility>

namespace daily_challenge {

using engine::DateTime;
using engine::Sprite;

void DayPictures::Show(const std::vector<DateTime>& days) {
  auto before = std::exchange(_pictures, {});
  for (const DateTime& day : days) {
    // The entry exists before the game is asked, so even an immediate answer finds it. A day
    // listed twice is asked for once.
    if (auto known = before.extract(day))
      _pictures.insert(std::move(known));
    else if (_pictures.try_emplace(day).second)
      _game.GetCalendarDayLevelPreview(day, [self = engine::Ref(this), day](const Sprite& picture) {
        if (self) self->Take(day, picture);
      });
  }
}

// Its day may have left meanwhile.
void DayPictures::Take(const DateTime& day, const Sprite& picture) {
  const auto found = _pictures.find(day);
  if (found == _pictures.end()) return;
  found->second = picture;
  Arrived.Raise();
}

Sprite DayPictures::Of(const DateTime& day) const {
  const auto found = _pictures.find(day);
  return found == _pictures.end() ? Sprite() : found->second;
}

}  // namespace daily_challenge

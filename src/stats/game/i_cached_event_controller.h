#pragma once

namespace stats {

// Keeps the report of a lost level for as long as a second chance may still take the loss back.
// This class itself keeps none.
class ICachedEventController {
 public:
  virtual ~ICachedEventController() = default;
  virtual bool HasEventCached() const { return false; }
  virtual void SendCachedEventAndClearCache() {}
};

}  // namespace stats

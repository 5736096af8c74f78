#pragma once
#include "core/container/failures.h"

namespace daily_challenge {

// The pack of a month could not be had.
struct PackageFallbackData : core::IFallbackData {
  std::shared_ptr<const core::IFallbackData> InternalFallBackData;  // why
  std::string Id;                                                   // the month's key

  PackageFallbackData() = default;
  PackageFallbackData(std::shared_ptr<const core::IFallbackData> reason, std::string id)
      : InternalFallBackData(std::move(reason)), Id(std::move(id)) {}
  int Code() const override { return 0; }
  std::string ToString() const override {
    return "{\"InternalFallBackData\":" +
           (InternalFallBackData ? InternalFallBackData->ToString() : "null") + ",\"Id\":\"" + Id +
           "\",\"Code\":0}";
  }
};

}  // namespace daily_challenge

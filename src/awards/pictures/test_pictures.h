#pragma once
// For tests: packages with pictures.
#include <gtest/gtest.h>

#include "core/packages/qpk_package_writer.h"
#include "core/util/texture_encoder.h"

namespace awards {

inline engine::Bytes TestPicture() {
  return core::WritePvr(core::Pixels{4, 8, engine::Bytes(4 * 8 * 4, 255)});
}

// By their names; an empty one is a picture as it should be.
inline engine::Bytes TestPackage(const std::map<std::string, engine::Bytes>& resources) {
  core::QPKPackageWriter package;
  for (const auto& [name, content] : resources)
    EXPECT_TRUE(package.AddResource(name, content.empty() ? TestPicture() : content));
  return package.ToBytes();
}

}  // namespace awards

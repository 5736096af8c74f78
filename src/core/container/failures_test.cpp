/*
 * Compares the ToString text of five kinds of fallback data character by character, which pins
 * their codes, key order and spacing.
 */
#include "core/container/failures.h"

#include <gtest/gtest.h>

namespace {

TEST(Failures, WriteThemselvesForLogsAndEvents) {
  core::StorageFallbackData storage;
  // Too large for 32 bits, so a narrower field would change the text.
  storage.AvailableSpace = 5'000'000'000;
  storage.RequiredStorageSpace = -1;
  EXPECT_EQ(storage.ToString(), R"({"Code": 10001,"Available":5000000000,"Required":-1})");

  EXPECT_EQ(core::NetworkFallbackData().ToString(), R"({"Code": 10002})");

  const core::ExceptionFallbackData thrown(
      std::make_exception_ptr(std::runtime_error("disk on fire")));
  EXPECT_EQ(thrown.ToString(), R"({"Code": 10003,"Message":"disk on fire"})");

  EXPECT_EQ(core::MessageFallbackData("no \"level\"").ToString(),
            R"({"Code": 10004,"Message":"no "level""})");

  core::ServerFallbackData server;
  server.Url = "http://localhost/levels";
  server.ServerCode = 404;
  // Set, yet it stays out of the expected text.
  server.Time1s = 7;
  EXPECT_EQ(server.ToString(),
            R"({"Code": 10005,"Message":"","ServerCode":404,"Url":"http://localhost/levels"})");
}

}  // namespace

#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>

#include "engine/io/WholeFile.h"
#include "engine/text/Pattern.h"

namespace {

/// GCC 12 destroys a lambda or an aggregate twice that is made in the same statement as `co_await`, which
/// shows only when it holds a text or a reference, and then as a crash somewhere else.
const Pattern& DestroyedTwice() {
  static const Pattern pattern(
      R"(co_await\b[^;{}]*?(\[(?!(&\w*|this)?(,\s*(&\w+|this))*\])[^\]]*\]\s*(\(|\{|mutable)|\{\s*\.))");
  return pattern;
}

TEST(Sources, NoLambdaWithValuesBesideCoAwait) {
  EXPECT_TRUE(DestroyedTwice().IsMatch("co_await Until([text] { return true; });"));
  EXPECT_TRUE(DestroyedTwice().IsMatch("co_await Run([this, a = b](int) {});"));
  EXPECT_TRUE(DestroyedTwice().IsMatch("co_await Send({.name = name});"));
  EXPECT_FALSE(DestroyedTwice().IsMatch("co_await Until([this, &a] { return a[0]; }); f([text] {});"));
  EXPECT_FALSE(DestroyedTwice().IsMatch("co_await Until([] { return true; });"));
  EXPECT_FALSE(DestroyedTwice().IsMatch("co_await list[i];"));
  for (const auto& entry : std::filesystem::recursive_directory_iterator("src")) {
    const auto text = WholeFile::Read(entry.path());
    if (!text || entry.path() == "src/engine/Task.h") {
      continue;
    }
    for (const auto& match : DestroyedTwice().FindAll(*text)) {
      const auto line =
          1 + std::count(text->begin(), text->begin() + static_cast<std::ptrdiff_t>(match.begin), '\n');
      ADD_FAILURE() << entry.path().string() << ":" << line << ": give the lambda or its task a name first";
    }
  }
}

}  // namespace

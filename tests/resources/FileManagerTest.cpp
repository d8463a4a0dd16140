/*
 * Runs FileManager against a scripted server and checks how often it asks, what the callers get
 * and what is kept on the device. A test calls Load, lets the server answer and moves time on with
 * test.Advance, which delivers the content to a Caller. The number of sent requests then tells
 * whether a download was shared, repeated or spared.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/io/Files.h"
#include "tests/resources/Bundles.h"

namespace {

constexpr const char* BASE = "https://cdn.test/game/";

// Counts the calls and keeps the last content, with \"none\" in place of a missing one.
struct Caller : Object {
  void Handle(const IFileContent& content) {
    ++calls;
    body = content.TryGetContent() ? *content.TryGetContent() : "none";
  }
  FileCallback Callback() { return {this, &Caller::Handle}; }

  int calls = 0;
  std::string body;
};

struct FileManagerTest : testing::Test {
  ResourcesEngine test;
  Ref<Caller> first = Make<Caller>();
  Ref<Caller> second = Make<Caller>();
};

TEST_F(FileManagerTest, RequestsForOnePathShareADownload) {
  test.files->Load(BASE, "a/b.bin", true, first->Callback());
  test.files->Load(BASE, "a/b.bin", false, second->Callback());
  test.files->Load(BASE, "a/b.bin", false, second->Callback());
  ASSERT_EQ(test.http.sent.size(), 1u);
  EXPECT_EQ(test.http.sent[0].url, "https://cdn.test/game/a/b.bin");
  test.http.Answer(ScriptedHttp::Ok("bytes"));
  test.Advance(0.1);
  // Three loads lead to two calls, because the callback that second passed twice is called once.
  EXPECT_EQ(first->calls + second->calls, 2);
  EXPECT_EQ(second->body, "bytes");

  test.files->Load(BASE, "a/b.bin", false, first->Callback());
  test.Advance(0.1);
  EXPECT_EQ(first->calls, 2);
  EXPECT_EQ(test.http.sent.size(), 1u) << "the device has a copy";
}

TEST_F(FileManagerTest, AttemptsDependOnTheFailure) {
  struct Case {
    HttpAnswer answer;
    size_t attempts;
  };
  // 21 attempts are the first one and the 20 repeats that ResourcesEngine allows its FileManager.
  // The statuses 404 and 500 are final at once.
  const Case cases[] = {
      {ScriptedHttp::Ok("", 404), 1},
      {ScriptedHttp::Ok("", 500), 1},
      {ScriptedHttp::Ok("", 503), 21},
      {ScriptedHttp::Ok("", 504), 21},
      {ScriptedHttp::Ended(HttpState::TIMED_OUT), 21},
  };
  for (const Case& each : cases) {
    test.http.sent.clear();
    test.http.script = [&](const HttpMessage&) { return each.answer; };
    // The call count makes a new name for each case, such as 0.bin and 1.bin, so no case meets the
    // remembered failure of an earlier one.
    test.files->Load(BASE, std::to_string(first->calls) + ".bin", true, first->Callback());
    test.Advance(60);
    EXPECT_EQ(test.http.sent.size(), each.attempts) << each.answer.status;
    EXPECT_EQ(first->body, "none");
  }
  EXPECT_EQ(first->calls, 5);
  EXPECT_THAT(test.log.back().text, testing::HasSubstr("IsExpired: True (21/20)"));
}

TEST_F(FileManagerTest, WhatTheServerLacksIsAskedForAgainAfterAWhile) {
  test.http.script = [](const HttpMessage&) { return ScriptedHttp::Ok("", 404); };
  // Returns the number of requests sent so far, so an unchanged number means that the failure was
  // answered from memory.
  const auto load = [&] {
    test.files->Load(BASE, "a.bin", true, first->Callback());
    test.Advance(1);
    EXPECT_EQ(first->body, "none");
    return test.http.sent.size();
  };
  EXPECT_EQ(load(), 1u);
  EXPECT_EQ(load(), 1u);
  EXPECT_EQ(first->calls, 2);
  test.Advance(300);
  EXPECT_EQ(load(), 2u);
}

TEST_F(FileManagerTest, ServerSaysWhenToComeBack) {
  auto busy = ScriptedHttp::Ok("", 429);
  busy.headers = {{"retry-after", "3"}};
  test.files->Load(BASE, "a.bin", false, first->Callback());
  test.http.Answer(busy);
  // The header asks for 3 seconds: after 2.9 nothing may be sent, after 3.2 the second request
  // must be out.
  test.Advance(2.9);
  EXPECT_EQ(test.http.sent.size(), 1u);
  test.Advance(0.3);
  EXPECT_EQ(test.http.sent.size(), 2u);
}

TEST_F(FileManagerTest, NamesStayInsideTheDataFolder) {
  int calls = 0;
  for (const char* path : {"../escape", "a/../../escape", "/tmp/escape", "//elsewhere/escape", ""}) {
    test.files->Load(BASE, path, true, first->Callback());
    // The refusal isn't reported from within Load but with the next advance, as a failed download
    // would be.
    EXPECT_EQ(first->calls, calls);
    test.Advance(0.1);
    EXPECT_EQ(first->calls, ++calls) << path;
    EXPECT_EQ(first->body, "none");
  }
  EXPECT_TRUE(test.http.sent.empty());
}

TEST_F(FileManagerTest, EmptyCopyIsFetchedAgain) {
  // A file without bytes doesn't count as a copy, so the server is asked and the file is replaced.
  Files::Get().Write("a.bin", "");
  test.files->Load(BASE, "a.bin", true, first->Callback());
  test.Advance(0.1);
  test.http.Answer(ScriptedHttp::Ok("new"));
  test.Advance(0.1);
  EXPECT_EQ(first->body, "new");
  EXPECT_EQ(Files::Get().ReadNow("a.bin"), "new");
}

}  // namespace

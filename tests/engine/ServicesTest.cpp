#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <fstream>

#include "engine/Log.h"
#include "engine/testing/TestEngine.h"

namespace {

using testing::ElementsAre;

std::string ReadAll(const std::filesystem::path& path) {
  std::ifstream file(path);
  return {std::istreambuf_iterator<char>(file), {}};
}

TEST(Preferences, SurviveARestartAndADamagedFile) {
  TestEngine test;
  const auto path = test.folder.path / "a" / "preferences";
  {
    Preferences preferences(path);
    preferences.SetText("name", "Ёж\"\n");
    preferences.SetInt("count", -3);
    preferences.SetInt("gone", 1);
    preferences.Delete("gone");
    preferences.Save();
    preferences.SetInt("unsaved", 1);
  }
  EXPECT_EQ(std::filesystem::status(path).permissions(), std::filesystem::perms(0600));
  Preferences again(path);
  EXPECT_EQ(again.GetText("name"), "Ёж\"\n");
  EXPECT_EQ(again.GetInt("count"), -3);
  EXPECT_EQ(again.GetInt("name", 7), 7);
  EXPECT_FALSE(again.Has("gone") || again.Has("unsaved"));

  std::ofstream(path) << "{\"name\": \"Ёж";
  EXPECT_FALSE(Preferences(path).Has("name"));
  EXPECT_EQ(ReadAll(path.string() + ".damaged"), "{\"name\": \"Ёж");
}

TEST(Files, KeepToTheirFolder) {
  TestEngine test;
  Files& files = Files::Get();
  for (const char* name : {"", "/etc/passwd", "../outside", "a/../../outside", "a/.."}) {
    EXPECT_FALSE(files.Write(name, "x")) << name;
    EXPECT_FALSE(files.ReadNow(name)) << name;
    EXPECT_FALSE(files.Delete(name)) << name;
    EXPECT_FALSE(files.Move("a", name)) << name;
  }
  EXPECT_TRUE(files.Write("b/c.bin", std::string_view("1\0002", 3)));
  EXPECT_TRUE(files.Write("a.txt", "old"));
  EXPECT_TRUE(files.AppendLine("a.txt", "er"));
  EXPECT_EQ(files.ReadNow("a.txt"), "older\n");
  EXPECT_EQ(files.Size("b/c.bin"), 3);
  EXPECT_THAT(files.List(), ElementsAre("a.txt", "b/c.bin"));
  EXPECT_THAT(files.List("b"), ElementsAre("b/c.bin"));
  EXPECT_TRUE(files.Move("b/c.bin", "a.txt"));
  EXPECT_EQ(files.Size("a.txt"), 3);
  EXPECT_TRUE(files.Delete("a.txt"));
  EXPECT_FALSE(files.Exists("a.txt"));
}

TEST(Files, AFullDiskIsToldOnce) {
  TestEngine test;
  std::vector<std::string> errors;
  Log::WrittenEvent() += [&](const Log::Entry& entry) { errors.push_back(entry.text); };
  Files full("/dev/full");
  EXPECT_FALSE(full.AppendLine("log.txt", "a"));
  EXPECT_FALSE(full.Write("log.txt", "a"));
  EXPECT_EQ(errors.size(), 1);
}

std::string read;

TEST(Files, WhatAWorkerReadsComesLater) {
  TestEngine test;
  Files::Get().Write("a", "text");
  read.clear();
  Routine::Start([]() -> Task<> {
    const auto missing = co_await Files::Get().Read("b");
    const auto there = co_await Files::Get().Read("a");
    read = missing.value_or("none") + there.value_or("none");
  }());
  EXPECT_EQ(read, "");
  test.StepFrame();
  test.StepFrame();
  EXPECT_EQ(read, "nonetext");
}

}  // namespace

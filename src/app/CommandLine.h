#pragma once

#include <optional>
#include <span>
#include <stdexcept>
#include <string>

/// What the program was started with.
struct CommandLine {
  bool isOffscreen = false;
  int width = 1280;
  int height = 720;
  /// Else the window may be smaller, if the screen is.
  bool isSizeGiven = false;
  /// The game ends by itself after so many seconds.
  std::optional<double> seconds;
  /// PNG file that gets the last frame; empty for none.
  std::string screenshot;
  /// JSON file that takes the place of the configuration that the client ships with; empty for none.
  std::string configuration;
  /// PEM file of certificates that are trusted beside the device's own; empty for none.
  std::string trusted;
  /// The link that the game was opened by; empty for none.
  std::string link;
  /// Each step of the start is printed with the time that it took.
  bool isTimed = false;
  /// An open socket whose lines say what a player would do; -1 for none.
  int hand = -1;
  bool isHelpWanted = false;

  static const char* const USAGE;

  /// `arguments` without the program's own name. Throws `UsageError`.
  static CommandLine Parse(std::span<const char* const> arguments);
};

/// A switch that can't be followed; `what()` says which and why, in one line.
class UsageError final : public std::runtime_error {
  using std::runtime_error::runtime_error;
};

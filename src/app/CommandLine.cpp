/*
 * Turns the program's arguments into a CommandLine. Parse goes through them once, from left to
 * right; a switch that takes a value fetches the next argument itself, and numbers pass through
 * Read, which checks their range. The first argument that can't be followed throws UsageError, so
 * the caller gets either a fully read line or none.
 */
#include "app/CommandLine.h"

#include <fmt/format.h>

#include <string_view>

#include "engine/text/ParseNumber.h"

const char* const CommandLine::USAGE =
    "Switches:\n"
    "  --config FILE      find the servers by this file, not by assets/SO/Configuration.json\n"
    "  --link URL         open the game by this link, as a browser would\n"
    "  --offscreen        draw without a window\n"
    "  --size WxH         size of the picture in pixels; else 1280x720, or less on a small screen\n"
    "  --for SECONDS      end after this time\n"
    "  --hand SOCKET      do what the lines on this open socket say, as --play needs it\n"
    "  --new              begin the practice game anew; ./run alone goes on with the last one\n"
    "  --lumi             begin as Lumi, who has played before; only on an empty device\n"
    "  --play FILE        play a story: what ./run does with it stands in README.md\n"
    "  --screenshot FILE  save the last frame as a PNG picture\n"
    "  --trust FILE       trust the certificates in this PEM file too\n"
    "  --times            print how long each step of the start takes\n"
    "  --help             show this text\n";

namespace {

constexpr int MAX_SIZE = 8192;
constexpr double MAX_SECONDS = 1e6;
constexpr int MAX_SOCKET = 1 << 20;

// Text that isn't a number becomes 0 and is refused by the same check as 0 itself; `max` still
// counts as valid. `value` is overwritten even when the result is false, so the caller must drop
// it then, as Parse does by throwing.
template <class T>
bool Read(std::string_view text, T& value, T max) {
  value = ParseNumber<T>(text).value_or(0);
  return value > 0 && value <= max;
}

bool ReadSize(std::string_view text, CommandLine& line) {
  line.isSizeGiven = true;
  const size_t x = text.find('x');
  // For "800x600" the x is at 3, so the width is read from "800" and the height from "600".
  // Without an x neither is read.
  return x != text.npos && Read(text.substr(0, x), line.width, MAX_SIZE) &&
         Read(text.substr(x + 1), line.height, MAX_SIZE);
}

}  // namespace

CommandLine CommandLine::Parse(std::span<const char* const> arguments) {
  CommandLine line;
  for (size_t i = 0; i < arguments.size(); ++i) {
    const std::string_view name = arguments[i];
    const auto value = [&]() -> std::string_view {
      if (i + 1 == arguments.size()) {
        throw UsageError(fmt::format("{} needs a value", name));
      }
      // Moves the loop's own index on, so that the value isn't taken for a switch: with --size at
      // 0 this returns argument 1, and the loop goes on at 2.
      return arguments[++i];
    };
    if (name == "--offscreen") {
      line.isOffscreen = true;
    } else if (name == "--times") {
      line.isTimed = true;
    } else if (name == "--help") {
      line.isHelpWanted = true;
    } else if (name == "--config") {
      line.configuration = value();
    } else if (name == "--link") {
      line.link = value();
    } else if (name == "--size") {
      if (const auto text = value(); !ReadSize(text, line)) {
        throw UsageError(
            fmt::format("--size needs a width and a height up to {}, not \"{}\"", MAX_SIZE, text));
      }
    } else if (name == "--for") {
      // `emplace` puts a 0 into the optional for Read to fill; without --for it stays empty.
      if (const auto text = value(); !Read(text, line.seconds.emplace(), MAX_SECONDS)) {
        throw UsageError(fmt::format("--for needs a number of seconds, not \"{}\"", text));
      }
    } else if (name == "--hand") {
      if (const auto text = value(); !Read(text, line.hand, MAX_SOCKET)) {
        throw UsageError(fmt::format("--hand needs the number of an open socket, not \"{}\"", text));
      }
    } else if (name == "--screenshot") {
      line.screenshot = value();
    } else if (name == "--trust") {
      line.trusted = value();
    } else {
      throw UsageError(fmt::format("There is no switch \"{}\"", name));
    }
  }
  return line;
}

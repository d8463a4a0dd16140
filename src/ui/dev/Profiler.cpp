/*
 * Lists memory figures and object counts as text, from a table of counters that each know how to
 * read and format their value. A routine runs through the table, writes the text and sleeps; it
 * starts and stops with the component.
 */
#include "ui/dev/Profiler.h"

#include <fmt/format.h>
#include <malloc.h>
#include <unistd.h>

#include <fstream>

#include "engine/ui/Text.h"

COMPONENT(Profiler);

namespace {

constexpr double REFRESH_SECONDS = 0.1;

// The first two numbers in statm are the total and the resident size, both in pages, hence the
// factor: 50000 pages of 4096 bytes show as 195 MB. If the file can't be read, the result is 0.
double ResidentBytes() {
  double pages = 0;
  double residentPages = 0;
  std::ifstream("/proc/self/statm") >> pages >> residentPages;
  return residentPages * static_cast<double>(sysconf(_SC_PAGESIZE));
}

// Large blocks that malloc maps on their own aren't part of uordblks, so hblkhd adds them.
double UsedBytes() {
  const auto heap = mallinfo2();
  return static_cast<double>(heap.uordblks + heap.hblkhd);
}

// Counts what the allocator has taken from the system, with the free parts it keeps; UsedBytes
// leaves those out.
double ReservedBytes() {
  const auto heap = mallinfo2();
  return static_cast<double>(heap.arena + heap.hblkhd);
}

double TextureCount() { return LiveObjects()["Texture"]; }
double AudioClipCount() { return LiveObjects()["AudioClip"]; }

/// What testers know from other devices and can't be had on this one.
double Unknown() { return 0; }

struct Counter {
  const char* name;
  std::string (*format)(double value);
  double (*read)();
};

// The rows appear in this order. Those with Unknown keep their familiar names and show 0.
constexpr Counter COUNTERS[] = {
    {"System Used Memory", Profiler::BytesToMB, ResidentBytes},
    {"Total Used Memory", Profiler::BytesToMB, UsedBytes},
    {"Total Reserved Memory", Profiler::BytesToMB, ReservedBytes},
    {"Texture Memory", Profiler::BytesToMB, Unknown},
    {"GC Reserved Memory", Profiler::BytesToMB, Unknown},
    {"GC Used Memory", Profiler::BytesToMB, Unknown},
    {"GC Allocated In Frame", Profiler::BytesToMB, Unknown},
    {"Texture Count", Profiler::CountToString, TextureCount},
    {"AudioClip Count", Profiler::CountToString, AudioClipCount},
    {"GC Allocation In Frame Count", Profiler::CountToString, Unknown},
};

}  // namespace

// The fraction is cut off, not rounded: 1.9 megabytes show as 1 MB.
std::string Profiler::BytesToMB(double value) {
  constexpr double MEGABYTE = 1024 * 1024;
  return CountToString(value / MEGABYTE) + " MB";
}

std::string Profiler::CountToString(double value) { return std::to_string(static_cast<int64_t>(value)); }

// Never ends by itself; OnDisable stops it. The wait in each round hands control back to the
// engine, without which the loop would hold up the game.
Task<> Profiler::Refresh() {
  for (;;) {
    // Clearing the member instead of making a new string lets its storage be used again in the
    // next round.
    _output.clear();
    for (const Counter& counter : COUNTERS) {
      fmt::format_to(std::back_inserter(_output), "{}: {}\n", counter.name, counter.format(counter.read()));
    }
    _stats->SetText(_output);
    co_await Seconds(REFRESH_SECONDS);
  }
}

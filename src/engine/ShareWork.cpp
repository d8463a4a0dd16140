#include "engine/ShareWork.h"

#include <algorithm>
#include <thread>
#include <vector>

void ShareWork(size_t atMost, const std::function<void(size_t)>& work) {
  // It is read from a file each time that somebody asks.
  static const size_t CORES = std::thread::hardware_concurrency();
  std::vector<std::jthread> threads;
  for (size_t number = 1; number < std::min(atMost, CORES); ++number) {
    threads.emplace_back([&work, number] { work(number); });
  }
  work(0);
}

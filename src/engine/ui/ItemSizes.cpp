/*
 * Answers where an item begins and which item covers a place by adding whole blocks of 64 first
 * and single items after. A change in the number of items rebuilds the blocks; SetSize adjusts
 * only one. A block keeps the count of its unmeasured items, so a new expected length needs no
 * rebuild.
 */
#include "engine/ui/ItemSizes.h"

#include <algorithm>

namespace {

constexpr size_t BLOCK = 64;

}  // namespace

void ItemSizes::Build() {
  // There is one block more than the full ones, so 128 items have three and an empty list has one.
  _blocks.assign(_sizes.size() / BLOCK + 1, {});
  for (size_t i = 0; i < _sizes.size(); ++i) {
    Block& block = _blocks[i / BLOCK];
    _sizes[i] < 0 ? static_cast<void>(++block.expected) : static_cast<void>(block.measured += _sizes[i]);
  }
}

void ItemSizes::SetCount(int count) {
  _sizes.resize(static_cast<size_t>(count), -1);
  Build();
}

void ItemSizes::Insert(int index, int count) {
  _sizes.insert(_sizes.begin() + index, static_cast<size_t>(count), -1.0f);
  Build();
}

void ItemSizes::Remove(int index, int count) {
  _sizes.erase(_sizes.begin() + index, _sizes.begin() + index + count);
  Build();
}

bool ItemSizes::IsMeasured(int index) const { return _sizes[static_cast<size_t>(index)] >= 0; }

float ItemSizes::Size(int index) const {
  const float size = _sizes[static_cast<size_t>(index)];
  return size < 0 ? _expected : size;
}

void ItemSizes::SetSize(int index, float size) {
  float& present = _sizes[static_cast<size_t>(index)];
  Block& block = _blocks[static_cast<size_t>(index) / BLOCK];
  if (present < 0) {
    --block.expected;
    block.measured += size;
  } else {
    block.measured += size - present;
  }
  present = size;
}

float ItemSizes::Before(int index) const {
  const auto end = static_cast<size_t>(index);
  float sum = 0;
  for (size_t block = 0; block < end / BLOCK; ++block) {
    sum += Sum(_blocks[block]);
  }
  // For item 130 two blocks are summed above, then items 128 and 129 here.
  for (size_t i = end / BLOCK * BLOCK; i < end; ++i) {
    sum += Size(static_cast<int>(i));
  }
  return sum;
}

int ItemSizes::At(float place) const {
  size_t block = 0;
  while (block + 1 < _blocks.size() && place >= Sum(_blocks[block])) {
    place -= Sum(_blocks[block++]);
  }
  size_t i = block * BLOCK;
  while (i + 1 < _sizes.size() && place >= Size(static_cast<int>(i))) {
    place -= Size(static_cast<int>(i++));
  }
  // Past the end of 128 items the walk stops in the empty third block at 128, hence the limit to
  // 127.
  return static_cast<int>(std::min(i, _sizes.empty() ? 0 : _sizes.size() - 1));
}

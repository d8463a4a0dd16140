#pragma once

#include <vector>

/// The lengths of a list's items, with fast sums: ten thousand items cost what a hundred cost. An item that
/// was not measured yet counts with the expected length.
class ItemSizes {
 public:
  int Count() const { return static_cast<int>(_sizes.size()); }
  /// What was measured stays as the best guess, whatever the items are now.
  void SetCount(int count);
  void Insert(int index, int count);
  void Remove(int index, int count);

  void SetExpected(float size) { _expected = size; }
  float Size(int index) const;
  void SetSize(int index, float size);
  bool IsMeasured(int index) const;

  /// The sum of all sizes before the item.
  float Before(int index) const;
  float Total() const { return Before(Count()); }
  /// The item that covers the place; the first or the last one for places outside.
  int At(float place) const;

 private:
  struct Block {
    float measured = 0;
    int expected = 0;
  };
  float Sum(const Block& block) const {
    return block.measured + static_cast<float>(block.expected) * _expected;
  }
  void Build();

  /// Negative: not measured.
  std::vector<float> _sizes;
  std::vector<Block> _blocks;
  float _expected = 50;
};

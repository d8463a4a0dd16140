#pragma once

#include <vector>

/// The lengths of a list's items, with fast sums: any number of items costs the same. An item that was not
/// measured yet counts as the average of those that were.
class ItemSizes {
 public:
  int Count() const { return static_cast<int>(_sizes.size()); }
  void Reset(int count);
  void Insert(int index, int count);
  void Remove(int index, int count);
  /// Forgets what was measured.
  void Forget();

  /// Of items that were not measured.
  void SetExpected(float size);
  float Expected() const { return _expected; }
  bool IsMeasured(int index) const { return _sizes[static_cast<size_t>(index)] >= 0; }
  float Size(int index) const;
  void SetSize(int index, float size);

  /// The sum of all sizes before the item.
  float Before(int index) const;
  float Total() const { return Before(Count()); }
  /// The item that covers the place, within 0 and the last one.
  int At(float place) const;

 private:
  void Build();

  std::vector<float> _sizes;
  /// Sums over blocks of items.
  std::vector<float> _blocks;
  float _expected = 50;
};

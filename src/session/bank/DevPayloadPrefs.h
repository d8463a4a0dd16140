#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/Object.h"

namespace bank {

/// What the server has prepared for purchases that aren't closed yet, kept on the device: the store's receipt
/// is worth nothing without it. Changes stay in memory until `Commit`.
class DevPayloadPrefs final : public Object {
 public:
  static constexpr const char* NAME_ID = "PURCHASE_DEV_PAYLOADS";

  /// With what is stored under this name.
  explicit DevPayloadPrefs(std::string name = NAME_ID);

  /// False if it is there already, or names no option.
  bool TryAdd(const std::string& payload, uint64_t buyer);
  bool Contains(const std::string& payload) const;
  bool TryRemove(const std::string& payload);
  /// The player who has asked for it: another one may be logged in by now. 0 if it isn't there.
  uint64_t BuyerOf(const std::string& payload) const;
  std::vector<std::string> GetAll(uint64_t optionId) const;
  /// Of several for an option the one whose time is nearest, in Unix milliseconds.
  std::optional<std::string> TryGetValue(uint64_t optionId, int64_t receiptTimestamp) const;
  void Reset() { _items.clear(); }
  size_t Count() const { return _items.size(); }
  void Commit() const;

  std::string ToString() const;

 private:
  struct PayLoadItem {
    std::string Raw;
    uint64_t Buyer = 0;
    uint64_t OptionId = 0;
    int64_t Timestamp = 0;
  };

  const std::string _name;
  std::vector<PayLoadItem> _items;
};

}  // namespace bank

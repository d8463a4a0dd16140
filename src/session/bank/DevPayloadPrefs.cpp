/*
 * Keeps the payloads of open purchases in a list in memory, read from the preferences at the start
 * and written back as a whole by `Commit`. Stored are the raw text and the buyer; option and time
 * are taken from the text again whenever an entry is added, at loading too. The raw text serves as
 * the key for finding, removing and comparing entries.
 */
#include "session/bank/DevPayloadPrefs.h"

#include <algorithm>

#include "engine/io/Json.h"
#include "engine/io/Preferences.h"
#include "framework/Debug.h"
#include "session/bank/ParseMoment.h"

namespace bank {

namespace {

struct StoredItem {
  std::string Raw;
  uint64_t Buyer = 0;
  void Fields(JsonFields& json) {
    json("Raw", Raw);
    json("Buyer", Buyer);
  }
};

// The outermost object of the stored text, holding the list under one key.
struct ValuesWrapper {
  std::vector<StoredItem> Values;
  void Fields(JsonFields& json) { json("Values", Values); }
};

struct PayloadOption {
  uint64_t option_id = 0;
  std::string timestamp_value;
  void Fields(JsonFields& json) {
    json("option_id", option_id);
    json("timestamp_value", timestamp_value);
  }
};

// The part of a payload that is read here. The text itself is kept as it came, so its other
// contents aren't lost.
struct Payload {
  std::vector<PayloadOption> json_payload;
  void Fields(JsonFields& json) { json("json_payload", json_payload); }
};

}  // namespace

// Entries go through `TryAdd` like new ones, so a stored duplicate or one that names no option is
// left out.
DevPayloadPrefs::DevPayloadPrefs(std::string name) : _name(std::move(name)) {
  const std::string text = Preferences::Get().GetText(_name);
  ValuesWrapper stored;
  // An empty text means nothing is stored yet and isn't an error.
  if (!text.empty() && !FromJson(text, stored)) {
    // Somebody has paid for what is in there.
    Preferences::Get().SetText(_name + "_UNREADABLE", text);
    // Saved at once, since the next `Commit` writes over the text under the usual name.
    Preferences::Get().Save();
    Debug::LogWarning("The pending purchases can't be read and were set aside");
  }
  for (const auto& item : stored.Values) {
    TryAdd(item.Raw, item.Buyer);
  }
}

bool DevPayloadPrefs::TryAdd(const std::string& payload, uint64_t buyer) {
  Payload read;
  if (Contains(payload)) {
    return false;
  }
  if (!FromJson(payload, read) || read.json_payload.empty()) {
    Debug::LogWarning("A purchase's payload names no option");
    return false;
  }
  // Where a payload lists several options, the first one decides what it is filed under.
  const PayloadOption& option = read.json_payload.front();
  const auto time = ParseMoment(option.timestamp_value);
  if (!time) {
    Debug::LogWarning("timestamp Not parsed OptionId: {0}, {1}", option.option_id, option.timestamp_value);
  }
  // Without a readable time the entry is still kept, with time 0. `TryGetValue` can return it, but
  // prefers one for the same option that is nearer to the receipt.
  _items.push_back({payload, buyer, option.option_id, time.value_or(0)});
  return true;
}

bool DevPayloadPrefs::Contains(const std::string& payload) const {
  return std::ranges::find(_items, payload, &PayLoadItem::Raw) != _items.end();
}

bool DevPayloadPrefs::TryRemove(const std::string& payload) {
  return std::erase_if(_items, [&](const auto& item) { return item.Raw == payload; }) > 0;
}

uint64_t DevPayloadPrefs::BuyerOf(const std::string& payload) const {
  const auto found = std::ranges::find(_items, payload, &PayLoadItem::Raw);
  return found == _items.end() ? 0 : found->Buyer;
}

std::vector<std::string> DevPayloadPrefs::GetAll(uint64_t optionId) const {
  std::vector<std::string> payloads;
  for (const auto& item : _items) {
    if (item.OptionId == optionId) {
      payloads.push_back(item.Raw);
    }
  }
  return payloads;
}

// For a receipt at 5000, payloads at 1000 and 7000 are 4000 and 2000 away, so the second is
// returned. At equal distance the one added first stays, as only a smaller distance replaces it.
std::optional<std::string> DevPayloadPrefs::TryGetValue(uint64_t optionId, int64_t receiptTimestamp) const {
  const PayLoadItem* nearest = nullptr;
  const auto distance = [&](const PayLoadItem& item) { return std::abs(item.Timestamp - receiptTimestamp); };
  for (const auto& item : _items) {
    if (item.OptionId == optionId && (!nearest || distance(item) < distance(*nearest))) {
      nearest = &item;
    }
  }
  return nearest ? std::optional(nearest->Raw) : std::nullopt;
}

// Replaces all that was stored, so after `Reset` it writes an empty list.
void DevPayloadPrefs::Commit() const {
  ValuesWrapper stored;
  for (const auto& item : _items) {
    stored.Values.push_back({item.Raw, item.Buyer});
  }
  Preferences::Get().SetText(_name, ToJson(stored));
  Preferences::Get().Save();
}

std::string DevPayloadPrefs::ToString() const {
  std::string values;
  for (const auto& item : _items) {
    values += (values.empty() ? "Raw: " : ",Raw: ") + item.Raw;
  }
  return "Name: " + _name + ", _data: Values: " + values + ", Count: " + std::to_string(Count());
}

}  // namespace bank

#pragma once

#include <google/protobuf/message.h>

#include <chrono>
#include <concepts>
#include <cstdint>
#include <functional>
#include <map>
#include <nlohmann/json_fwd.hpp>
#include <set>
#include <string>
#include <type_traits>
#include <vector>

#include "practice/server/GameServer.h"
#include "practice/server/WorldClock.h"
#include "practice/World.h"

/// The practice game outlives its server: `GameServer::Keep`. What is kept of a class, a registration names
/// beside it. The same lines write and read.
///
///     const practice::PlayerKept<Pets> KEPT("pets", [](practice::Fields& fields, Pets& pets) {
///       fields("names", pets.names);
///       fields("growing", pets.growing, [&server = fields.server](uint32_t pet) { Grow(server, pet); });
///     });
namespace practice {

/// The fields of one kept object: numbers, enums, texts, messages, timers, moments, and maps, sets and
/// vectors of these. Names and the numbers of enums last for ever, places in the source don't matter.
class Fields {
 public:
  /// `now`: from when moments count, in milliseconds since 1970.
  Fields(GameServer& owner, nlohmann::json& place, bool isReading, int64_t now)
      : server(owner), _place(place), _isReading(isReading), _now(now) {}

  /// What the file lacks, or has in another form, stays as the constructor has made it. `each` is
  ///   - of a timer its call; of a map of timers the call takes the key,
  ///   - of a struct, or a map or vector of structs, what names its fields: `[](Fields& fields, Pet& pet)
  ///     {...}`, or `(Fields& fields, uint32_t key, Pet& pet)` if a timer's call needs the key. Without it
  ///     the struct has a `void Keep(Fields& fields)`.
  /// Time away counts: calls that are overdue come as soon as everything has been read.
  template <class T, class... F>
  Fields& operator()(const char* name, T& value, const F&... each) {
    Field(name, [&](Fields& place) { place.Exchange(value, each...); });
    return *this;
  }
  /// Behind a map or set of rows' numbers: forgets those that the tables no longer have.
  template <class Row, class Rows>
  void Check(Rows& rows);

  /// For what was read and is of no use: it begins anew, and the old file is set aside.
  static void Report(const std::string& fault);

  /// For what follows from the values once they are there. Other classes may not have been read yet: `Later`.
  bool IsReading() const { return _isReading; }

  GameServer& server;

 private:
  void Field(const char* name, const std::function<void(Fields& place)>& exchange);
  /// Of a list.
  size_t Count() const;
  Fields At(size_t index);
  Fields Add();

  void Exchange(int64_t& number);
  void Exchange(uint64_t& number);
  void Exchange(double& number);
  void Exchange(std::string& text);
  void Exchange(google::protobuf::Message& message);
  void Exchange(WorldClock::time_point& moment);
  void Exchange(Timer& timer, std::function<void()> call = {});

  template <class T>
  requires std::is_arithmetic_v<T> || std::is_enum_v<T>
  void Exchange(T& value) {
    using Wide = std::conditional_t<std::is_floating_point_v<T>, double,
                                    std::conditional_t<std::is_unsigned_v<T>, uint64_t, int64_t>>;
    auto number = static_cast<Wide>(value);
    Exchange(number);
    value = static_cast<T>(number);
  }
  template <class T>
  requires requires(T& value, Fields& fields) { value.Keep(fields); }
  void Exchange(T& value) { value.Keep(*this); }
  template <class T, class F>
  requires std::invocable<const F&, Fields&, T&>
  void Exchange(T& value, const F& each) { each(*this, value); }

  template <class K, class V, class... F>
  void Exchange(std::map<K, V>& map, const F&... each);
  template <class T, class... F>
  void Exchange(std::vector<T>& list, const F&... each);
  template <class T>
  void Exchange(std::set<T>& set);

  template <class T>
  void Value(T& value);

  nlohmann::json& _place;
  const bool _isReading;
  const int64_t _now;
};

namespace detail {

/// How much of the kept game couldn't be used since it was last asked.
int TakeFaultCount();

/// Throws if another class has it.
void SetName(RememberedClass& known, const char* name);

}  // namespace detail

/// Names a class that `Remembered` makes, and what is kept of it, for each player and for `EVERYBODY`.
template <class T>
class PlayerKept {
 public:
  /// The name is that in the file. Alone it stands for `T::Keep(Fields&)`.
  explicit PlayerKept(
      const char* name,
      void (*keep)(Fields& fields, T& object) = [](Fields& fields, T& object) { object.Keep(fields); }) {
    auto& known = detail::ClassOf<T>();
    detail::SetName(known, name);
    known.keep = [keep](Fields& fields, void* object) { keep(fields, *static_cast<T*>(object)); };
    known.get = [](GameServer& server, uint64_t player) -> void* { return &server.Remembered<T>(player); };
  }
};

/// Says of such a class that it may begin anew with each server.
template <class T>
class PlayerForgets {
 public:
  PlayerForgets() { detail::ClassOf<T>().isForgotten = true; }
};

/// The classes that `Remembered` makes and of which neither is said: whatever they hold is lost with the
/// server.
std::vector<std::string> KeptByNobody();

// ---- How it is done.

template <class Row, class Rows>
void Fields::Check(Rows& rows) {
  if (_isReading) {
    std::erase_if(rows, [this](const auto& entry) {
      if constexpr (requires { entry.first; }) {
        return !FindRow<Row>(server, entry.first);
      } else {
        return !FindRow<Row>(server, entry);
      }
    });
  }
}

template <class K, class V, class... F>
void Fields::Exchange(std::map<K, V>& map, const F&... each) {
  const auto exchange = [&](K key, V& value, Fields place) {
    const auto withKey = [&key]<class Each>(const Each& call) {
      if constexpr (std::invocable<const Each&, K>) {
        return [call, key] { call(key); };
      } else if constexpr (std::invocable<const Each&, Fields&, K, V&>) {
        return [&call, key](Fields& fields, V& part) { call(fields, key, part); };
      } else {
        return call;
      }
    };
    place.Exchange(value, withKey(each)...);
  };
  // Keys and values take turns.
  if (!_isReading) {
    for (auto& [key, value] : map) {
      K copy = key;
      Add().Exchange(copy);
      exchange(key, value, Add());
    }
    return;
  }
  std::map<K, V> read;
  for (size_t i = 0; i + 1 < Count(); i += 2) {
    K key{};
    At(i).Exchange(key);
    exchange(key, read[key], At(i + 1));
  }
  map = std::move(read);
}

template <class T, class... F>
void Fields::Exchange(std::vector<T>& list, const F&... each) {
  if (!_isReading) {
    for (T& value : list) {
      Add().Exchange(value, each...);
    }
    return;
  }
  std::vector<T> read(Count());
  for (size_t i = 0; i < read.size(); ++i) {
    At(i).Exchange(read[i], each...);
  }
  list = std::move(read);
}

template <class T>
void Fields::Exchange(std::set<T>& set) {
  std::vector<T> values(set.begin(), set.end());
  Exchange(values);
  set = {values.begin(), values.end()};
}

}  // namespace practice

/*
 * Does arithmetic on amounts of several currencies without changing its operands. Operations copy
 * the visible parts into a plain list, where values may pass through 0 or below, and then build
 * the result with `FromResources`, which drops whatever isn't above 0. That last step keeps the
 * rule that several parts are all positive. Since iteration goes through `Parts`, a remembered
 * amount of 0 takes no part in sums, comparisons or texts.
 */
#include "data/cost/Money.h"

#include <algorithm>
#include <cmath>

#include "engine/Rounding.h"
#include "engine/text/Format.h"
#include "framework/Debug.h"
#include "protocol/Common.pb.h"
#include "protocol/ConstsResources.pb.h"
#include "protocol/Names.h"

using protocol::ResourceSet;
using protocol::consts::Resources;
using enum MoneyType;

namespace {

using Amounts = std::vector<Money::Part>;

// Gives an iterator into the range passed in, or its end, so that range must outlive the result.
auto Find(auto&& parts, MoneyType type) { return std::ranges::find(parts, type, &Money::Part::Type); }

/// Takes the part out; 0 if there is none.
double Take(Amounts& parts, MoneyType type) {
  // Removing the part lets callers see afterwards which currencies had no partner: they are what
  // is left in the list.
  const auto found = Find(parts, type);
  if (found == parts.end()) {
    return 0;
  }
  const double value = found->Value;
  parts.erase(found);
  return value;
}

Amounts PartsOf(const Money& money) { return {money.begin(), money.end()}; }

// Changes each amount alone. Results of 0 or less disappear, and with them the currency that a
// single part would have told.
Money Map(const Money& money, auto change) {
  Amounts parts = PartsOf(money);
  for (Money::Part& part : parts) {
    part.Value = change(part.Value);
  }
  return Money::FromResources(parts);
}

}  // namespace

std::string ToString(MoneyType type) {
  switch (type) {
    case COMPLEX:
      return "complex";
    case CRYSTALS:
      return "crystals";
    case DIAMONDS:
      return "diamonds";
    case ENERGY:
      return "energy";
    case ONYXES:
      return "onyxes";
    case COLOSSUS_FRAGMENTS:
      return "colossus_fragments";
    case THEME_DUEL_POINTS:
      return "theme_duel_points";
    case PORTAL_POINTS:
      return "portal_points";
  }
  throw std::invalid_argument(
      fmt::format("The MoneyType {} hasn't string presentation.", static_cast<int>(type)));
}

// The cast relies on both enums having the same numbers up to `COLOSSUS_FRAGMENTS`; the points of
// events come after it.
Resources ToResource(MoneyType type) {
  return type <= COLOSSUS_FRAGMENTS ? static_cast<Resources>(type) : protocol::consts::UNKNOWN_RESOURCE;
}

MoneyType ToMoneyType(Resources resource) {
  if (resource < protocol::consts::CRYSTALS || resource > protocol::consts::COLOSSUS_FRAGMENTS) {
    throw std::invalid_argument(
        fmt::format("The resource or type {} isn't supported in Money.", protocol::ProgramName(resource)));
  }
  return static_cast<MoneyType>(resource);
}

// An amount of 0 is stored but not shown: for `FromResource(DIAMONDS, 0)`, `Type` gives `DIAMONDS`
// while iteration finds nothing.
Money Money::FromResource(MoneyType type, double value) {
  if (type == COMPLEX) {
    throw MoneyException("Can't create Complex Money manually. Use FromResourceSet() instead.");
  }
  Money money;
  if (value < 0) {
    Debug::LogError("Can't create Money from the resource {0} with value less then 0.", ::ToString(type));
  } else {
    money._parts.push_back({type, value});
  }
  return money;
}

Money Money::FromResourceSet(const ResourceSet& set) {
  return FromResources(Amounts{{CRYSTALS, set.money_game()},
                               {DIAMONDS, set.money_real()},
                               {ENERGY, set.energy()},
                               {ONYXES, set.new_resource()},
                               {COLOSSUS_FRAGMENTS, set.colossus_fragments()}});
}

// Doesn't merge parts of the same currency, so callers must pass each one once. A positive part of
// type `COMPLEX` throws, as it goes through `FromResource`.
Money Money::FromResources(std::span<const Part> values) {
  Money money;
  for (const Part& part : values) {
    if (part.Value > 0) {
      money._parts.push_back(FromResource(part.Type, part.Value)._parts[0]);
    }
  }
  return money;
}

// A value of 0 or less removes the currency: 150 crystals and 2 diamonds, cloned with 0 diamonds,
// leave 150 crystals.
Money Money::CloneWithValue(MoneyType type, double value) const {
  Amounts parts = PartsOf(*this);
  if (const auto found = Find(parts, type); found != parts.end()) {
    found->Value = value;
  } else {
    parts.push_back({type, value});
  }
  return FromResources(parts);
}

Money operator+(const Money& a, const Money& b) {
  Amounts sum = PartsOf(a);
  Amounts others = PartsOf(b);
  for (Money::Part& part : sum) {
    // What `Take` leaves in `others` are the currencies that `a` lacks, and they are appended
    // below. 100 crystals plus 50 crystals and 2 diamonds make 150 crystals and 2 diamonds.
    part.Value += Take(others, part.Type);
  }
  sum.insert(sum.end(), others.begin(), others.end());
  return Money::FromResources(sum);
}

Money operator-(const Money& a, const Money& b) {
  const auto fail = [](MoneyType type) {
    throw MoneyException(fmt::format("Value of the {} in the result Money is less then 0.", ToString(type)));
  };
  Amounts rest = PartsOf(a);
  Amounts others = PartsOf(b);
  for (Money::Part& part : rest) {
    // Checked right here, since `FromResources` would silently drop a negative rest instead of
    // reporting it. A rest of exactly 0 is fine and vanishes from the result.
    part.Value -= Take(others, part.Type);
    if (part.Value < 0) {
      fail(part.Type);
    }
  }
  // Parts left over are positive amounts of currencies that `a` doesn't have at all, so the result
  // would be below 0.
  if (!others.empty()) {
    fail(others[0].Type);
  }
  return Money::FromResources(rest);
}

// A factor of 0 or less gives an empty amount, not a negative one.
Money operator*(const Money& money, double factor) {
  return Map(money, [&](double value) { return value * factor; });
}

// Amounts of 0 are equal whatever currency they remember, and equal to `Money()`. NaN counts as
// equal to NaN here, so that an amount always equals itself.
bool operator==(const Money& a, const Money& b) {
  return std::ranges::is_permutation(a, b, [](const Money::Part& one, const Money::Part& other) {
    return one.Type == other.Type &&
           (one.Value == other.Value || (std::isnan(one.Value) && std::isnan(other.Value)));
  });
}

// Currencies without a part keep the message's default of 0.
Money::operator ResourceSet() const {
  ResourceSet set;
  for (const auto& [type, value] : *this) {
    switch (type) {
      case CRYSTALS:
        set.set_money_game(value);
        break;
      case DIAMONDS:
        set.set_money_real(value);
        break;
      case ENERGY:
        set.set_energy(value);
        break;
      case ONYXES:
        set.set_new_resource(value);
        break;
      case COLOSSUS_FRAGMENTS:
        set.set_colossus_fragments(value);
        break;
      default:
        throw std::invalid_argument(
            fmt::format("The type {} can't be converted to the ResourceSet.", ::ToString(type)));
    }
  }
  return set;
}

std::string Money::ToString() const {
  std::string text;
  for (const auto& [type, value] : *this) {
    text += fmt::format("{}{}: {}", text.empty() ? "" : "; ", ::ToString(type),
                        ToText(value, {}, CultureInfo::Invariant()));
  }
  return text.empty() ? "Empty" : text;
}

double MoneyExt::GetValue(const Money& money, MoneyType type) {
  const auto parts = money.Parts();
  const auto found = Find(parts, type);
  return found == parts.end() ? 0 : found->Value;
}

bool MoneyExt::IsEnough(const Money& money, const Money& required, Money* lack) {
  Amounts missing;
  Amounts needed = PartsOf(required);
  for (const auto& [type, value] : money) {
    // A surplus turns out negative and is dropped by `FromResources`. With 100 crystals and 5
    // diamonds against 150 crystals and 3 energy, the list is 50, -5 and 3, so the lack is 50
    // crystals and 3 energy.
    missing.push_back({type, Take(needed, type) - value});
  }
  missing.insert(missing.end(), needed.begin(), needed.end());
  const Money result = Money::FromResources(missing);
  if (lack) {
    *lack = result;
  }
  return result.IsEmpty();
}

// Gives a list, not a `Money`, because differences may be negative. 100 crystals and 5 energy
// against 100 crystals and 3 diamonds give 5 energy and -3 diamonds.
Amounts MoneyExt::GetDelta(const Money& money, const Money& other) {
  Amounts delta = PartsOf(money);
  Amounts others = PartsOf(other);
  for (Money::Part& part : delta) {
    part.Value -= Take(others, part.Type);
  }
  for (const auto& [type, value] : others) {
    delta.push_back({type, -value});
  }
  std::erase_if(delta, [](const Money::Part& part) { return part.Value == 0; });
  return delta;
}

// An amount below 1 becomes 0, so its currency is left out of the result.
Money MoneyExt::Floor(const Money& money) {
  return Map(money, [](double value) { return std::floor(value); });
}

Money MoneyExt::Ceiling(const Money& money) {
  return Map(money, [](double value) { return std::ceil(value); });
}

// 2.5 becomes 2 and 3.5 becomes 4; 0.5 becomes 0 and drops out.
Money MoneyExt::Round(const Money& money) {
  return Map(money, [](double value) { return RoundToEven(value); });
}

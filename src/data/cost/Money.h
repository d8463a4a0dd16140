#pragma once

#include <cstdint>
#include <span>
#include <stdexcept>
#include <string>
#include <vector>

namespace protocol {
class ResourceSet;
namespace consts {
enum Resources : int;
}
}  // namespace protocol

/// The currencies. Those from `CRYSTALS` to `COLOSSUS_FRAGMENTS` have the numbers of their resources.
enum class MoneyType {
  /// No single currency: nothing, or several.
  COMPLEX,
  CRYSTALS,
  DIAMONDS,
  ENERGY,
  ONYXES,
  COLOSSUS_FRAGMENTS,
  THEME_DUEL_POINTS,
  PORTAL_POINTS,
};

/// "crystals", "colossus_fragments"
std::string ToString(MoneyType type);
/// `UNKNOWN_RESOURCE` for what is none of the five resources.
protocol::consts::Resources ToResource(MoneyType type);
/// Throws `std::invalid_argument` for what is none of them.
MoneyType ToMoneyType(protocol::consts::Resources resource);

class MoneyException : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

/// An amount of one or several currencies: a price, a cost, a lack. It never changes; arithmetic gives a new
/// one, without the currencies of which nothing is left. Where a price may be missing altogether, which isn't
/// the same as a price of nothing, hold a `std::shared_ptr<const Money>`.
class Money {
 public:
  struct Part {
    MoneyType Type;
    double Value;
  };

  /// Nothing.
  Money() = default;
  /// An amount of 0 is empty, but remembers its currency. Below 0 it is reported and counts as nothing.
  static Money FromResource(MoneyType type, double value);
  static Money FromResourceSet(const protocol::ResourceSet& set);
  /// Of different currencies; those of 0 or less are left out.
  static Money FromResources(std::span<const Part> values);

  /// The same with so much of one currency.
  Money CloneWithValue(MoneyType type, double value) const;

  MoneyType Type() const { return _parts.size() == 1 ? _parts[0].Type : MoneyType::COMPLEX; }
  /// 0 if there are several currencies.
  double Value() const { return _parts.size() == 1 ? _parts[0].Value : 0; }
  bool IsEmpty() const { return _parts.empty() || _parts[0].Value <= 0; }

  /// One part for each currency that there is something of.
  std::span<const Part> Parts() const { return IsEmpty() ? std::span<const Part>() : _parts; }
  auto begin() const { return Parts().begin(); }
  auto end() const { return Parts().end(); }

  friend Money operator+(const Money& a, const Money& b);
  /// Throws `MoneyException` if `b` has more of a currency.
  friend Money operator-(const Money& a, const Money& b);
  friend Money operator*(const Money& money, double factor);
  /// The same of each currency, in any order.
  friend bool operator==(const Money& a, const Money& b);

  /// Throws `std::invalid_argument` for points of events, which are no resources.
  explicit operator protocol::ResourceSet() const;
  /// "crystals: 150; diamonds: 2", "Empty"
  std::string ToString() const;

 private:
  // Several are all above 0.
  std::vector<Part> _parts;
};

namespace MoneyExt {

double GetValue(const Money& money, MoneyType type);
/// Whether `money` covers `required` in every currency. `lack` receives what is missing.
bool IsEnough(const Money& money, const Money& required, Money* lack = nullptr);
/// How much more there is of each currency than in `other`, or less; without those that are the same.
std::vector<Money::Part> GetDelta(const Money& money, const Money& other);

Money Floor(const Money& money);
Money Ceiling(const Money& money);
/// Halves to the even neighbour.
Money Round(const Money& money);

}  // namespace MoneyExt

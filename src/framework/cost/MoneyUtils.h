#pragma once

#include <google/protobuf/repeated_field.h>

#include <cstdint>
#include <limits>
#include <map>
#include <span>

namespace protocol {
class ResourceSet;
namespace consts {
enum Resources : int;
}
}  // namespace protocol

/// Amounts of the game's resources, out of the forms in which they arrive. The server counts crystals and
/// diamonds in hundredths.
namespace MoneyUtils {

/// From the server's scale to the player's, or back for what is sent; whole in either case.
double CalculateResource(protocol::consts::Resources type, double value, bool isSending);

/// So much of each.
protocol::ResourceSet Create(double value);
/// Diamonds first, unlike everywhere else. What isn't given of the last two counts as absent.
protocol::ResourceSet Create(double diamonds, double crystals, double energy = 0,
                             double onyxes = std::numeric_limits<double>::quiet_NaN(),
                             double colossusFragments = std::numeric_limits<double>::quiet_NaN());

/// The price of a spell, by the values of its skills. Throws if one of the five is missing.
protocol::ResourceSet ExtractSpellCost(const std::map<int32_t, int64_t>& skills);
/// The price of an item, from its list of skills.
protocol::ResourceSet ExtractArtifactCost(const google::protobuf::RepeatedField<double>& skills);

/// Both in the order crystals, diamonds, energy, onyxes, colossus fragments: amounts in the server's scale,
/// and the parameters of a reward, which are taken as they are.
protocol::ResourceSet ExtractResourceSetFromArray(std::span<const double> amounts);
protocol::ResourceSet ExtractResourceSetFromReward(std::span<const int64_t> params);

}  // namespace MoneyUtils

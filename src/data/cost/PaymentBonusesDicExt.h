#pragma once

#include <string>
#include <utility>
#include <vector>

namespace protocol::dic {
class PaymentBonusesDic;
}

/// What the bank tells of a payment bonus, by how many currencies it raises.
namespace PaymentBonusesDicExt {

/// What `StringExt::Replacer` puts into the text.
using Props = std::vector<std::pair<std::string, std::string>>;

/// The row's own text for the tooltip.
std::string GetToolTipText(const protocol::dic::PaymentBonusesDic& bonus, Props& props);
/// The key of the bank's text.
std::string GetLocaleKeyForBank(const protocol::dic::PaymentBonusesDic& bonus, Props& props);

}  // namespace PaymentBonusesDicExt

#pragma once

#include "data/tables/Row.h"

class UserData;

/// A legendary player's skills are hidden from others.
namespace LegendaryUsers {
bool Has(const UserData& user, const Dicts& dicts);
/// Whether he may hide his medals and looks: he has some, or an isle, that were made for him alone.
bool MayHide(const UserData& user, const Dicts& dicts);
}  // namespace LegendaryUsers

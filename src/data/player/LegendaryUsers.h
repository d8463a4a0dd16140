#pragma once

#include "data/tables/Row.h"

class UserData;

/// A legendary player's skills are hidden from others.
namespace LegendaryUsers {
bool Has(const UserData& user, const Dicts& dicts);
}

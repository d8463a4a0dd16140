#pragma once

/// Whether the player has an account now, in the views that show one.
enum class AccountState { UNKNOWN = 0, ACTIVE = 1, NOT_ACTIVE = 2 };

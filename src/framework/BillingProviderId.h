#pragma once

/// Who takes a payment. Analytics reports the names as they stand here.
enum class BillingProviderId { Unknown, Zn, Uiap, Hms };

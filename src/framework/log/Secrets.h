#pragma once

#include <string>

/// Masks what stands behind the name of a secret from `begin` on: `token=abc`, `"password":"abc"`,
/// `Session-Id: abc`, `Bearer abc`. The last line of defence of the log: whoever writes messages leaves
/// secrets out in the first place.
void MaskSecrets(std::string& text, size_t begin);

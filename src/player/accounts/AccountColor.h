#pragma once

#include <string>

class AccountDataDecorator;
class SceneObject;

/// Each account has a colour of its own: the look of this name in it, such as "art-red" for "art".
void SetAccountLook(SceneObject& object, const std::string& look, const AccountDataDecorator& account);

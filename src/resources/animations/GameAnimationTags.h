/*
 * Defines the tags as paths, from a common root through the family to the single kind. The BASE_
 * constants end in a slash and are the beginnings of the full tags below them, so a family can be
 * told by its prefix.
 */
#pragma once

#include <string_view>

/// How the root object of an animation's template is tagged.
namespace GameAnimationTags {

inline constexpr std::string_view BASE_TAG_ANIMATION = "Animations/";
inline constexpr std::string_view BASE_TAG_ANIMATION_VECTOR = "Animations/Vector/";
// The closing slash keeps the families apart: "Animations/SkeletalUi/Button" doesn't begin with
// "Animations/Skeletal/", though it does begin with "Animations/Skeletal".
inline constexpr std::string_view BASE_TAG_ANIMATION_SKELETAL = "Animations/Skeletal/";
inline constexpr std::string_view BASE_TAG_ANIMATION_SKELETAL_UI = "Animations/SkeletalUi/";
inline constexpr std::string_view TAG_VECTOR_MONSTER = "Animations/Vector/Monster";
inline constexpr std::string_view TAG_SKELETAL_SPELL = "Animations/Skeletal/Spell";
inline constexpr std::string_view TAG_SKELETAL_AVATAR = "Animations/Skeletal/Avatar";
inline constexpr std::string_view TAG_SKELETAL_SIMPLE = "Animations/Skeletal/Simple";
inline constexpr std::string_view TAG_SKELETAL_UI_BUTTON = "Animations/SkeletalUi/Button";
inline constexpr std::string_view TAG_SKELETAL_UI_SIMPLE = "Animations/SkeletalUi/Simple";

}  // namespace GameAnimationTags

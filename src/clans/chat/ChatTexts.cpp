/*
 * Fills the "$(key)$" places of a text with the values given for them. A key that has no value
 * keeps its whole tag, which makes a missing one visible.
 */
#include "clans/chat/ChatTexts.h"

#include <algorithm>

#include "engine/text/Pattern.h"
#include "framework/text/StringUtils.h"

std::string chat::FillText(std::string_view text,
                           std::initializer_list<std::pair<std::string_view, std::string_view>> values) {
  return StringUtils::TAG_REGEXP.Replace(text, [&](const Pattern::Match& tag) {
    const auto found =
        std::ranges::find(values, tag.groups[1], [](const auto& value) { return value.first; });
    return std::string(found == values.end() ? tag.groups[0] : found->second);
  });
}

#pragma once

#include "clans/rows/UserInRatingListElement.h"
#include "ui/lists/ScrollDynamicBase.h"

/// Players with their place and points, page by page: rankings, and who would like to join a clan.
class ClanResumesScrollView final : public ScrollDynamicBase<RowViewsHolder<UserInRatingListElement>> {};

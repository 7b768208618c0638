// Precompiled for the rules of all subjects: the records, the tables and the messages.

#include "cmake/precompiled/Standard.h"

#include "engine/base/Clock.h"
#include "engine/base/Event.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "game/designdata/Localization.h"
#include "game/designdata/Sheets.h"
#include "game/net/AccountMessages.h"
#include "game/net/HaterMessages.h"
#include "game/net/RankingMessages.h"
#include "game/net/StoreMessages.h"
#include "game/records/GameProgressData.h"

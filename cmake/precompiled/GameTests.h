// Precompiled for the tests of the game.

#include "cmake/precompiled/Play.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

// Precompiled for the tests of the engine.

#include "cmake/precompiled/Standard.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

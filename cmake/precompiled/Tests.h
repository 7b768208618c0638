// Precompiled for the tests.

#include "cmake/precompiled/Standard.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

# How every source file is compiled and linked.

set(CMAKE_CXX_STANDARD 20)
set(CMAKE_CXX_STANDARD_REQUIRED ON)
set(CMAKE_CXX_EXTENSIONS OFF)
set(CMAKE_EXPORT_COMPILE_COMMANDS ON)
# Exported symbols let the log name the functions of a stack.
set(CMAKE_ENABLE_EXPORTS ON)
# Thin archives refer to their objects instead of copying them.
set(CMAKE_CXX_ARCHIVE_CREATE "<CMAKE_AR> qcT <TARGET> <OBJECTS>")
include_directories(${PROJECT_SOURCE_DIR})

# The default build is for playing and working: it compiles in half the time of -O2 -g, and has line numbers.
# ./bench uses Release; for a debugger, use Debug.
if(NOT CMAKE_BUILD_TYPE)
  add_compile_options(-O1 -g1)
endif()

# Single precision must stay exact: no contraction, no fast-math.
add_compile_options(-Wall -Wextra -Wpedantic -Wno-missing-field-initializers -ffp-contract=off -pipe)
# These warnings are false alarms here: FIELDS_AFTER can't know whether it overrides, a generic lambda needs its capture for some
# types only, struct and class mean the same here, and the standard library's stable_sort calls what it deprecates.
add_compile_options(-Wno-inconsistent-missing-override -Wno-unused-lambda-capture -Wno-mismatched-tags
                    -Wno-deprecated-declarations)
# SDL defines this for its users, and a precompiled header needs the same definitions everywhere.
add_compile_definitions(_REENTRANT)
# Without this, ccache could hand out a precompiled header that Clang rejects as outdated.
add_compile_options("SHELL:-Xclang -fno-pch-timestamp")

option(SANITIZE "Build with the address and undefined-behaviour sanitizers, and with warnings as errors" OFF)
if(SANITIZE)
  # The address sanitizer catches null pointers anyway, and these four checks would double the build time.
  add_compile_options(-fsanitize=address,undefined -fno-sanitize=null,alignment,object-size,vptr
                      -fno-omit-frame-pointer -fno-sanitize-recover=undefined -Werror)
  add_link_options(-fsanitize=address,undefined)
endif()

find_program(CCACHE ccache)
if(CCACHE)
  set(CMAKE_CXX_COMPILER_LAUNCHER ${CCACHE})
endif()
find_program(LLD ld.lld)
if(LLD)
  add_link_options(-fuse-ld=lld)
endif()

# Each header of cmake/precompiled is compiled once, and reused by the targets that name it.
foreach(header Standard Rules Play EngineTests GameTests)
  add_library(precompiled_${header} OBJECT cmake/precompiled/Empty.cpp)
  target_precompile_headers(precompiled_${header} PRIVATE "<cmake/precompiled/${header}.h>")
endforeach()

# After an update of system packages, what was built with the old ones is built again. Debian's list of packages changes
# with each update, and then ninja runs CMake by itself.
execute_process(COMMAND ${PROJECT_SOURCE_DIR}/tools/remove_outdated ${CMAKE_CXX_COMPILER}
                        ${CMAKE_CXX_IMPLICIT_INCLUDE_DIRECTORIES}
                WORKING_DIRECTORY ${CMAKE_BINARY_DIR} COMMAND_ERROR_IS_FATAL ANY)
if(EXISTS /var/lib/dpkg/status)
  set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS /var/lib/dpkg/status)
endif()

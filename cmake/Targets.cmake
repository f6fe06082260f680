# How a folder becomes a library and a main.cpp a program.

set(SALIENT_STANDARD_HEADERS
  <algorithm> <array> <cmath> <cstdint> <deque> <filesystem> <functional> <map> <memory> <numeric> <optional> <set>
  <span> <string> <string_view> <unordered_map> <unordered_set> <utility> <variant> <vector>
  <fmt/format.h> <fmt/ranges.h>)

# A target that only precompiles headers, for others to reuse.
function(salient_precompiled name)
  file(CONFIGURE OUTPUT ${CMAKE_CURRENT_BINARY_DIR}/${name}.cpp CONTENT "")
  add_library(${name} OBJECT ${CMAKE_CURRENT_BINARY_DIR}/${name}.cpp)
  target_precompile_headers(${name} PRIVATE ${SALIENT_STANDARD_HEADERS} ${ARGN})
  target_link_libraries(${name} PRIVATE fmt::fmt)
endfunction()

# Newer compilers take precompiled headers only with the optimisation that they were made with.
salient_precompiled(headers)
salient_precompiled(light-headers)
target_compile_options(light-headers PRIVATE -O1)

# salient_library(NAME [FOLDER dir] [HOT | COLD] [UNBATCHED] [USES private-libraries...] [PUBLIC libraries...])
#
# Every object is linked into whatever uses the library, so that a file may register itself (a server handler, a
# gallery entry) without anybody naming it. HOT code runs every frame and is optimised even in a debug build. COLD
# code mostly runs once for a tap or a request, and is optimised only lightly even in a release build.
# UNBATCHED code is no part of the game, and is spared the rule of Batches.cmake.
function(salient_library name)
  cmake_parse_arguments(PARSE_ARGV 1 arg "HOT;COLD;UNBATCHED" "FOLDER" "USES;PUBLIC")
  if(NOT arg_FOLDER)
    set(arg_FOLDER ${name})
  endif()
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS RELATIVE ${PROJECT_SOURCE_DIR} ${arg_FOLDER}/*.cpp)
  list(FILTER sources EXCLUDE REGEX "/main\\.cpp$")
  if(NOT arg_UNBATCHED)
    salient_check_folders(${name} SOURCES ${sources} USES ${arg_USES})
    if(CMAKE_BUILD_TYPE STREQUAL "Release")
      salient_batches(sources batches ${SALIENT_BATCH_SIZE} ${sources})
    endif()
  endif()

  add_library(${name} OBJECT ${sources})
  target_include_directories(${name} PUBLIC ${PROJECT_SOURCE_DIR})
  target_link_libraries(${name} PRIVATE ${arg_USES} PUBLIC ${arg_PUBLIC} INTERFACE $<TARGET_OBJECTS:${name}>)
  if((arg_HOT AND CMAKE_BUILD_TYPE STREQUAL "Debug") OR (arg_COLD AND CMAKE_BUILD_TYPE STREQUAL "Release"))
    target_compile_options(${name} PRIVATE -O1)
    target_precompile_headers(${name} REUSE_FROM light-headers)
  else()
    target_precompile_headers(${name} REUSE_FROM headers)
  endif()
endfunction()

# Links `library` and all the floors below it into `program`.
function(salient_link program library)
  # Hiding the library behind an interface keeps CMake from adding its objects a second time.
  if(NOT TARGET ${library}-objects)
    add_library(${library}-objects INTERFACE)
    target_link_libraries(${library}-objects INTERFACE ${library})
  endif()
  target_link_libraries(${program} PRIVATE ${library}-objects)
endfunction()

function(salient_program name main library)
  add_executable(${name} ${main})
  salient_link(${name} ${library})
endfunction()

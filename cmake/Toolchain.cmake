# Language level, warnings, sanitizers, and the tools that make a build fast where they are present.

set(CMAKE_CXX_STANDARD 20)
set(CMAKE_CXX_STANDARD_REQUIRED ON)
set(CMAKE_CXX_EXTENSIONS OFF)
set(CMAKE_EXPORT_COMPILE_COMMANDS ON)
set(CMAKE_RUNTIME_OUTPUT_DIRECTORY ${PROJECT_BINARY_DIR}/bin)

# Line tables are all that stack traces need, at a fraction of the cost of full debug information.
set(CMAKE_CXX_FLAGS_DEBUG "-g1")
# Signed overflow, which the check build reports, wraps in the game that players get.
set(CMAKE_CXX_FLAGS_RELEASE "-O2 -g1 -DNDEBUG -fwrapv")

# Designated initialisers leave fields out on purpose. Combat arithmetic must round alike on every machine.
add_compile_options(-pthread -Wall -Wextra -Woverloaded-virtual -Wno-missing-field-initializers -ffp-contract=off)
if(CMAKE_CXX_COMPILER_ID STREQUAL "GNU")
  # GCC 12 raises these falsely inside std::string, std::optional and std::variant once it optimises.
  add_compile_options(-Wno-restrict -Wno-maybe-uninitialized
    "$<$<CONFIG:Release>:-Wno-stringop-overflow;-Wno-free-nonheap-object>")
  # It takes a source that a batch includes for a header, where a member's type may not be from an anonymous namespace.
  add_compile_options(-Wno-subobject-linkage)
endif()
if(SALIENT_WERROR)
  add_compile_options(-Werror)
endif()
if(SALIENT_SANITIZE)
  add_compile_options(-fsanitize=address,undefined -fno-sanitize-recover=all -fno-omit-frame-pointer)
  add_compile_definitions(_GLIBCXX_ASSERTIONS)
  add_link_options(-fsanitize=address,undefined)
endif()

find_program(CCACHE ccache)
if(CCACHE)
  # These settings let checkouts in different folders share one cache, precompiled headers included.
  set(CMAKE_CXX_COMPILER_LAUNCHER
    env CCACHE_BASEDIR=${PROJECT_SOURCE_DIR} CCACHE_NOHASHDIR=1 CCACHE_DEPEND=1
    CCACHE_SLOPPINESS=pch_defines,time_macros ${CCACHE})
endif()

find_program(MOLD mold)
if(MOLD)
  add_link_options(-fuse-ld=mold)
endif()

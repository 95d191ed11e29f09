# Compiler, linker and cache settings: the same for every target, set nowhere else.

set(CMAKE_CXX_STANDARD 20)
set(CMAKE_CXX_STANDARD_REQUIRED ON)
set(CMAKE_CXX_EXTENSIONS OFF)
set(CMAKE_EXPORT_COMPILE_COMMANDS ON)
set(CMAKE_LINK_DEPENDS_NO_SHARED ON)

set(BOWSPRIT_SANITIZE "" CACHE STRING "Sanitizers to build with, as in -fsanitize=")

if(NOT CMAKE_BUILD_TYPE)
  set(CMAKE_BUILD_TYPE Release CACHE STRING "" FORCE)
endif()
# Assertions stay on in every build: they guard against our own mistakes and cost little.
set(CMAKE_CXX_FLAGS_RELEASE "-O2 -g1")
set(CMAKE_CXX_FLAGS_DEBUG "-O0 -g1")

add_compile_options(
  -Wall -Wextra -Werror -Wno-missing-field-initializers
  # One position-independent form for library and programs lets them share precompiled headers.
  -fPIC -fno-semantic-interposition
  # Battles must give the same bits on every machine: no fused or reordered floating point.
  -ffp-contract=off
  # Paths relative to the checkout let one compiler cache serve several of them.
  -fpch-preprocess
  -ffile-prefix-map=${CMAKE_SOURCE_DIR}=. -ffile-prefix-map=${CMAKE_BINARY_DIR}=build
  # g++ takes a file in a unit (Units.cmake) for a header, whose routines must not keep values of local classes.
  -Wno-subobject-linkage)
# A library is loaded also where nothing calls it: its classes register themselves.
add_link_options(LINKER:--no-as-needed)
include_directories(src)

if(CMAKE_CXX_COMPILER_ID STREQUAL Clang)  # builds the fuzzers, and work in progress
  add_compile_options(-Wno-unknown-warning-option -Wno-unused-command-line-argument -Wno-overloaded-virtual
    -Wno-unused-lambda-capture -Wno-delete-non-abstract-non-virtual-dtor -Wno-potentially-evaluated-expression
    # A time within a precompiled header would make it new to the compiler cache.
    "SHELL:-Xclang -fno-pch-timestamp")
else()  # no library leans on one above it; clang's sanitizers leave symbols of their own to the program
  add_link_options(LINKER:--no-undefined)
endif()

if(BOWSPRIT_SANITIZE)
  # The instrumentation makes g++ warn of values that are set on every path.
  add_compile_options(-fsanitize=${BOWSPRIT_SANITIZE} -fno-omit-frame-pointer -fno-sanitize-recover=all
    -Wno-maybe-uninitialized)
  set(CMAKE_CXX_FLAGS_RELEASE "-O1 -g1")  # compiles a quarter faster
  if(BOWSPRIT_SANITIZE STREQUAL thread)  # a third faster again, and little runs under it
    set(CMAKE_CXX_FLAGS_RELEASE "-O0 -g1")
  endif()
  add_link_options(-fsanitize=${BOWSPRIT_SANITIZE})
endif()

find_program(MOLD mold)
if(MOLD)
  add_link_options(-fuse-ld=mold)
endif()

find_program(CCACHE ccache)
if(CCACHE AND NOT CMAKE_SOURCE_DIR MATCHES "[$]")  # which would begin a variable in CCACHE_BASEDIR
  set(CMAKE_CXX_COMPILER_LAUNCHER
    env CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} CCACHE_NOHASHDIR=1 CCACHE_INODECACHE=1
    CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime ${CCACHE})
endif()

# Compiler, linker and cache settings that hold for every target.

set(CMAKE_CXX_STANDARD 20)
set(CMAKE_CXX_STANDARD_REQUIRED ON)
set(CMAKE_CXX_EXTENSIONS OFF)
set(CMAKE_EXPORT_COMPILE_COMMANDS ON)

option(PUGNAR_SANITIZE "Build with the address and undefined-behaviour sanitizers" OFF)

set(CMAKE_CXX_FLAGS_DEV "-O1 -g1")
set(CMAKE_CXX_FLAGS_RELEASE "-O2")

add_compile_options(-Wall -Wextra -Wno-unused-parameter -Wno-missing-field-initializers -Wno-invalid-offsetof -Werror=return-type
	-fno-strict-aliasing -fdiagnostics-color=auto)

# Objects begin with zeroed memory, and their constructors rely on it.
if(CMAKE_CXX_COMPILER_ID STREQUAL GNU)
	add_compile_options(-fno-lifetime-dse -fpch-preprocess -Wno-free-nonheap-object -Wno-array-bounds -Wno-stringop-overflow)
endif()

if(PUGNAR_SANITIZE)
	add_compile_definitions(PUGNAR_SANITIZE)
	add_compile_options(-fsanitize=address,undefined -fno-sanitize-recover=undefined -fno-sanitize=vptr -fno-omit-frame-pointer)
	if(CMAKE_CXX_COMPILER_ID STREQUAL Clang)
		add_compile_options(-fsanitize-ignorelist=${CMAKE_SOURCE_DIR}/CMake/Sanitizers.ignore)
	endif()
	add_link_options(-fsanitize=address,undefined)
endif()

find_program(LLD_PROGRAM ld.lld)
if(LLD_PROGRAM)
	add_link_options(-fuse-ld=lld)
endif()

# The cache is shared between work trees. The script expects the build folder two levels below the tree's top.
find_program(CCACHE_PROGRAM ccache)
cmake_path(GET CMAKE_BINARY_DIR PARENT_PATH PRESETS_DIR)
cmake_path(GET PRESETS_DIR PARENT_PATH TREE_DIR)
if(CCACHE_PROGRAM AND TREE_DIR STREQUAL CMAKE_SOURCE_DIR)
	set(CMAKE_CXX_COMPILER_LAUNCHER ${CMAKE_SOURCE_DIR}/CMake/cached-compiler ${CMAKE_SOURCE_DIR})
	if(CMAKE_CXX_COMPILER_ID STREQUAL Clang)
		# A precompiled header with its time inside would be another one in each tree.
		add_compile_options("SHELL:-Xclang -fno-pch-timestamp")
	endif()
endif()

# add_module(NAME [DEPENDS modules...] [LIBRARIES libraries...] [PRECOMPILED header])
#
# A module is a folder of headers and sources. The header tool reads its headers and writes their reflection code.
# Modules are object libraries, so that classes nobody names in code are still there to be found by name.
# A module sees only the headers of those it depends on.
function(add_module NAME)
	cmake_parse_arguments(MODULE "" "PRECOMPILED" "DEPENDS;LIBRARIES" ${ARGN})

	file(GLOB_RECURSE SOURCES CONFIGURE_DEPENDS ${CMAKE_CURRENT_SOURCE_DIR}/*.cpp)
	file(GLOB_RECURSE HEADERS CONFIGURE_DEPENDS ${CMAKE_CURRENT_SOURCE_DIR}/*.h)

	add_library(${NAME} OBJECT ${SOURCES})
	target_include_directories(${NAME} PUBLIC ${CMAKE_CURRENT_SOURCE_DIR})
	target_link_libraries(${NAME} PUBLIC ${MODULE_DEPENDS} ${MODULE_LIBRARIES})

	add_reflection(${NAME} ${HEADERS})

	if(MODULE_PRECOMPILED)
		target_precompile_headers(${NAME} PRIVATE ${MODULE_PRECOMPILED})
	else()
		target_precompile_headers(${NAME} REUSE_FROM Engine)
	endif()

	set_property(GLOBAL APPEND PROPERTY PUGNAR_MODULES ${NAME})
endfunction()

# Lets the header tool write the reflection code of these headers, and compiles it into the target.
function(add_reflection NAME)
	set(HEADERS ${ARGN})
	# What the tool writes must be known beforehand, or a changed header would be compiled against its old code.
	set(GENERATED_DIR ${CMAKE_BINARY_DIR}/Generated/${NAME})
	set(GENERATED_HEADERS)
	foreach(HEADER ${HEADERS})
		file(STRINGS ${HEADER} REFLECTED REGEX "generated\\.h\"" LIMIT_COUNT 1)
		if(REFLECTED)
			get_filename_component(STEM ${HEADER} NAME_WLE)
			list(APPEND GENERATED_HEADERS ${GENERATED_DIR}/${STEM}.generated.h)
		endif()
	endforeach()

	# Several units compile side by side.
	list(LENGTH GENERATED_HEADERS REFLECTED_COUNT)
	math(EXPR LAST_UNIT "${REFLECTED_COUNT} / 80")
	math(EXPR UNIT_COUNT "${LAST_UNIT} + 1")
	set(GENERATED_SOURCES)
	foreach(UNIT RANGE ${LAST_UNIT})
		list(APPEND GENERATED_SOURCES ${GENERATED_DIR}/${NAME}.${UNIT}.gen.cpp)
	endforeach()

	set(HEADER_LIST ${GENERATED_DIR}/Headers.txt)
	list(JOIN HEADERS "\n" HEADER_LINES)
	file(CONFIGURE OUTPUT ${HEADER_LIST} CONTENT "${HEADER_LINES}\n" @ONLY)
	add_custom_command(
		OUTPUT ${GENERATED_SOURCES}
		BYPRODUCTS ${GENERATED_HEADERS}
		COMMAND HeaderTool --module ${NAME} --root ${CMAKE_CURRENT_SOURCE_DIR} --headers ${HEADER_LIST} --out ${GENERATED_DIR} --units ${UNIT_COUNT}
		DEPENDS HeaderTool ${HEADERS} ${HEADER_LIST}
		COMMENT "Reading the headers of ${NAME}")
	target_sources(${NAME} PRIVATE ${GENERATED_SOURCES})
	target_include_directories(${NAME} PUBLIC ${GENERATED_DIR})
endfunction()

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

	set(GENERATED_DIR ${CMAKE_BINARY_DIR}/Generated/${NAME})
	set(GENERATED_SOURCE ${GENERATED_DIR}/${NAME}.gen.cpp)
	set(HEADER_LIST ${GENERATED_DIR}/Headers.txt)
	list(JOIN HEADERS "\n" HEADER_LINES)
	file(CONFIGURE OUTPUT ${HEADER_LIST} CONTENT "${HEADER_LINES}\n" @ONLY)
	add_custom_command(
		OUTPUT ${GENERATED_SOURCE}
		COMMAND HeaderTool --module ${NAME} --root ${CMAKE_CURRENT_SOURCE_DIR} --headers ${HEADER_LIST} --out ${GENERATED_DIR}
		DEPENDS HeaderTool ${HEADERS} ${HEADER_LIST}
		COMMENT "Reading the headers of ${NAME}")
	target_sources(${NAME} PRIVATE ${GENERATED_SOURCE})
	target_include_directories(${NAME} PUBLIC ${GENERATED_DIR})

	if(MODULE_PRECOMPILED)
		target_precompile_headers(${NAME} PRIVATE ${MODULE_PRECOMPILED})
	else()
		target_precompile_headers(${NAME} REUSE_FROM Engine)
	endif()

	set_property(GLOBAL APPEND PROPERTY PUGNAR_MODULES ${NAME})
endfunction()

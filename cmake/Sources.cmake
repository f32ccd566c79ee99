# Every folder collects its own sources, so a new class touches no shared list.
#
# Sources that include much the same headers are compiled as one bundle, since reading those and making their
# templates is most of a compiler's work. So what stands in an unnamed namespace needs a name of its own within its
# feature. A developer's builds take a folder at a time, so that an edit is soon compiled; `release`, which a player
# builds once and from nothing, takes a whole feature.
#
# Types that are reached by name (components of templates, values of the scripted player) carry a line such as
#     REGISTER_COMPONENT(Image)
# at the end of their header. These lines are collected at build time into one generated source a folder, so that
# nothing runs before main.

set(PEGS_BUNDLE folder CACHE STRING "What is compiled as one: a source, a folder or a feature")
set(GENERATED ${CMAKE_BINARY_DIR}/generated)

# All folders at or below the given ones that hold code.
function(find_folders result)
    list(TRANSFORM ARGN PREPEND ${CMAKE_SOURCE_DIR}/)
    list(TRANSFORM ARGN APPEND /*.h OUTPUT_VARIABLE headers)
    list(TRANSFORM ARGN APPEND /*.cpp OUTPUT_VARIABLE sources)
    file(GLOB_RECURSE folders RELATIVE ${CMAKE_SOURCE_DIR} CONFIGURE_DEPENDS ${headers} ${sources})
    list(TRANSFORM folders REPLACE "/[^/]*$" "")
    list(REMOVE_DUPLICATES folders)
    set(${result} ${folders} PARENT_SCOPE)
endfunction()

# The bundle that takes a folder's sources. A feature is a folder of a large row (battle/traps) or a whole small one.
function(find_bundle result folder)
    if(PEGS_BUNDLE STREQUAL feature)
        string(REGEX MATCH "^((battle|bench|data|engine|meta|tests|tools)/)?[^/]+" folder ${folder})
    endif()
    string(MAKE_C_IDENTIFIER ${folder} id)
    set(${result} ${id} PARENT_SCOPE)
endfunction()

# Has the folder's REGISTER_… lines collected into a source that defines Register_ID().
function(collect_registrations folder id)
    file(GLOB headers ${CMAKE_SOURCE_DIR}/${folder}/*.h)
    set(output ${GENERATED}/Register_${id}.cpp)
    string(REPLACE "${CMAKE_SOURCE_DIR}/" "" names "${headers}")
    string(MD5 names "${names}") # in the command, so that it runs again when a header has left the folder
    add_custom_command(
        OUTPUT ${output}.stamp
        BYPRODUCTS ${output}
        COMMAND ${CMAKE_COMMAND} -DROOT=${CMAKE_SOURCE_DIR} -DFOLDER=${folder} -DID=${id} -DOUTPUT=${output} -DNAMES=${names}
                -P ${CMAKE_SOURCE_DIR}/cmake/CollectRegistrations.cmake
        DEPENDS ${headers} ${CMAKE_SOURCE_DIR}/cmake/CollectRegistrations.cmake
        COMMENT "Collecting the named types of ${folder}"
        VERBATIM)
endfunction()

# add_folders(TARGET FOLDER... [REGISTER_TYPES]): the sources at or below the folders; with REGISTER_TYPES also
# RegisterTypes(), which makes their types known by name.
function(add_folders target)
    cmake_parse_arguments(given REGISTER_TYPES "" "" ${ARGN})
    find_folders(folders ${given_UNPARSED_ARGUMENTS})
    foreach(folder ${folders})
        file(GLOB sources ${CMAKE_SOURCE_DIR}/${folder}/*.cpp)
        find_bundle(bundle ${folder})
        if(given_REGISTER_TYPES)
            string(MAKE_C_IDENTIFIER ${folder} id)
            collect_registrations(${folder} ${id})
            target_sources(${target} PRIVATE ${GENERATED}/Register_${id}.cpp.stamp)
            list(APPEND sources ${GENERATED}/Register_${id}.cpp)
            list(APPEND ${bundle}_registrations ${GENERATED}/Register_${id}.cpp)
            string(APPEND declarations "void Register_${id}();\n")
            string(APPEND calls "    Register_${id}();\n")
        endif()
        list(APPEND bundles ${bundle})
        list(APPEND ${bundle}_sources ${sources})
    endforeach()

    list(REMOVE_DUPLICATES bundles)
    foreach(bundle ${bundles})
        if(PEGS_BUNDLE STREQUAL source)
            target_sources(${target} PRIVATE ${${bundle}_sources})
        elseif(${bundle}_sources)
            add_bundle(${target} ${bundle} ${${bundle}_sources})
            set_source_files_properties(${GENERATED}/${bundle}.cpp PROPERTIES OBJECT_DEPENDS "${${bundle}_registrations}")
        endif()
    endforeach()

    if(given_REGISTER_TYPES)
        file(CONFIGURE OUTPUT ${GENERATED}/RegisterTypes.cpp @ONLY CONTENT
            "#include \"engine/base/Registration.h\"\n\n${declarations}\nvoid RegisterTypes() {\n${calls}}\n")
        target_sources(${target} PRIVATE ${GENERATED}/RegisterTypes.cpp)
    endif()
endfunction()

# add_bundle(TARGET ID SOURCE...): compiles the sources as one.
function(add_bundle target id)
    foreach(source ${ARGN})
        string(REPLACE "${GENERATED}/" "" source ${source})
        string(REPLACE "${CMAKE_SOURCE_DIR}/" "" source ${source})
        string(APPEND includes "#include \"${source}\"\n")
    endforeach()
    file(CONFIGURE OUTPUT ${GENERATED}/${id}.cpp CONTENT "${includes}" @ONLY)
    target_sources(${target} PRIVATE ${GENERATED}/${id}.cpp)
endfunction()

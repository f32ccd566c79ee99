# Every folder collects its own sources, so a new class touches no shared list.
#
# The sources of a folder are compiled as one bundle: they include much the same headers, and reading those is most
# of a compiler's work. So what stands in an unnamed namespace needs a name of its own within its folder.
#
# Types that are reached by name (components of templates, values of the scripted player) carry a line such as
#     REGISTER_COMPONENT(Image)
# at the end of their header. These lines are collected at build time into one generated source a folder, so that
# nothing runs before main.

option(PEGS_BUNDLE "Compile the sources of each folder as one" ON)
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

# add_folder(TARGET FOLDER [GENERATED_SOURCE])
function(add_folder target folder)
    file(GLOB sources RELATIVE ${CMAKE_SOURCE_DIR} ${CMAKE_SOURCE_DIR}/${folder}/*.cpp)
    if(NOT PEGS_BUNDLE)
        list(TRANSFORM sources PREPEND ${CMAKE_SOURCE_DIR}/)
        list(TRANSFORM ARGN PREPEND ${GENERATED}/)
        target_sources(${target} PRIVATE ${sources} ${ARGN})
    elseif(sources OR ARGN)
        foreach(source ${sources} ${ARGN})
            string(APPEND includes "#include \"${source}\"\n")
        endforeach()
        string(MAKE_C_IDENTIFIER ${folder} id)
        file(CONFIGURE OUTPUT ${GENERATED}/${id}.cpp CONTENT "${includes}" @ONLY)
        target_sources(${target} PRIVATE ${GENERATED}/${id}.cpp)
    endif()
endfunction()

function(add_folders target)
    find_folders(folders ${ARGN})
    foreach(folder ${folders})
        add_folder(${target} ${folder})
    endforeach()
endfunction()

function(add_folders_with_registrations target)
    find_folders(folders ${ARGN})
    foreach(folder ${folders})
        string(MAKE_C_IDENTIFIER ${folder} id)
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
        target_sources(${target} PRIVATE ${output}.stamp)
        add_folder(${target} ${folder} Register_${id}.cpp)
        if(PEGS_BUNDLE)
            set_source_files_properties(${GENERATED}/${id}.cpp PROPERTIES OBJECT_DEPENDS ${output})
        endif()
        string(APPEND declarations "void Register_${id}();\n")
        string(APPEND calls "    Register_${id}();\n")
    endforeach()
    file(CONFIGURE OUTPUT ${GENERATED}/RegisterTypes.cpp @ONLY CONTENT
        "#include \"engine/base/Registration.h\"\n\n${declarations}\nvoid RegisterTypes() {\n${calls}}\n")
    target_sources(${target} PRIVATE ${GENERATED}/RegisterTypes.cpp)
endfunction()

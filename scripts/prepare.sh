# Sourced by ./play and ./test, from the project's folder: installs missing packages, then builds.

# Without a graphics card textures are ordinary memory, and with huge pages the first picture appears much sooner.
export GLIBC_TUNABLES=${GLIBC_TUNABLES:-glibc.malloc.hugetlb=1}

missing_packages() {
    local installed
    installed=$(dpkg-query -W -f '${binary:Package} ${db:Status-Status}\n' 2>/dev/null | sed -n 's/\(:[a-z0-9]*\)\? installed$//p')
    grep -vxFf <(printf '%s\n' "$installed") scripts/packages.txt
}

install_packages() {
    local missing as_root=""
    missing=$(missing_packages) || return 0
    [ "$(id -u)" = 0 ] || as_root=sudo
    if command -v apt-get >/dev/null && command -v ${as_root:-env} >/dev/null; then
        echo "Installing:" $missing
        # When a source of somebody else's is broken, these may still be had.
        $as_root sh -c 'apt-get update -q
            DEBIAN_FRONTEND=noninteractive apt-get install -qy --no-install-recommends "$@"' sh $missing && return
    fi
    echo "Please install these as root, then start again:" $missing >&2
    exit 1
}

# build PRESET TARGET...
build() {
    local preset=$1 folder=build/$1 quiet=--quiet few="" gigabytes
    shift
    # The project may be read-only, and `sudo ./play` leaves what only root can write.
    if ! mkdir -p "$folder" 2>/dev/null || [ "$(find build -maxdepth 2 ! -writable -print -quit)" ]; then
        echo "You can't write to $PWD/build. If root made it, remove it (sudo rm -r build) and start again;" \
            "otherwise copy the project to a folder of your own." >&2
        exit 1
    fi
    if [ ! -f "$folder/built" ]; then
        echo "Building, which takes some minutes the first time"
        touch -d @0 "$folder/built"
    fi
    # On a terminal one line says how far it is, unless nothing has changed.
    [ ! -t 1 ] || [ ! "$(find * -path build -prune -o -newer "$folder/built" -print -quit)" ] || quiet=""
    [ -f "$folder/build.ninja" ] || cmake --preset "$preset" >"$folder/configure.log" 2>&1 || {
        cat "$folder/configure.log" >&2
        exit 1
    }
    # Each compiler may take a gigabyte.
    gigabytes=$(awk '/^MemAvailable/ {print int($2 / 1e6)}' /proc/meminfo)
    [ "$gigabytes" -gt "$(nproc)" ] || few=-j$((gigabytes + 1))
    ninja -C "$folder" $quiet $few "$@"
    touch "$folder/built"
}

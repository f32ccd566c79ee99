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
    if ! command -v apt-get >/dev/null || ! command -v ${as_root:-env} >/dev/null; then
        echo "Please install these as root, then start again:" $missing >&2
        exit 1
    fi
    echo "Installing:" $missing
    $as_root apt-get update -q
    $as_root env DEBIAN_FRONTEND=noninteractive apt-get install -qy --no-install-recommends $missing
}

# build PRESET TARGET...
build() {
    local preset=$1 quiet=""
    shift
    # `sudo ./play` leaves what only root can write.
    if [ -n "$(find build -maxdepth 2 ! -writable -print -quit 2>/dev/null)" ]; then
        echo "The folder \"build\" is another user's. Please remove it (sudo rm -r build), then start again." >&2
        exit 1
    fi
    if [ ! -f "build/$preset/build.ninja" ]; then
        echo "Building, which takes some minutes the first time"
        cmake --preset "$preset" >"build-$preset.log" 2>&1 || {
            cat "build-$preset.log" >&2
            exit 1
        }
        rm "build-$preset.log"
    fi
    # On a terminal one line says how far it is.
    [ -t 1 ] || quiet=--quiet
    ninja -C "build/$preset" $quiet "$@"
}

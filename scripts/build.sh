# Part of ./demo and ./check: installs the Debian packages that are missing and builds.

packages=(cmake g++ ninja-build qt6-base-dev pkgconf libfontconfig-dev libharfbuzz-dev libfribidi-dev libcairo2-dev libcups2-dev libjpeg-dev
    libpng-dev zlib1g-dev fonts-liberation libgtest-dev libbenchmark-dev libwmf-bin fonts-urw-base35 poppler-utils)

install_missing_packages() {
    command -v dpkg-query >/dev/null || return 0 # not Debian: CMake says what it misses
    local installed missing as_root=()
    installed=$(dpkg-query -W -f '${db:Status-Status} ${Package}\n' "${packages[@]}" 2>/dev/null |
        sed -n 's/^installed //p')
    missing=$(printf '%s\n' "${packages[@]}" | grep -vxF "$installed") || return 0

    echo "Installing" $missing
    if [ "$(id -u)" != 0 ]; then
        command -v sudo >/dev/null || {
            echo "Please install these packages as root, then start again." >&2
            return 1
        }
        as_root=(sudo)
    fi
    "${as_root[@]}" apt-get -qq update
    "${as_root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get -qq -y --no-install-recommends install $missing >/dev/null
}

# build FOLDER TARGET [CMAKE OPTION...]
build() {
    local folder=$1 target=$2 quiet=()
    shift 2
    [ -t 1 ] || quiet=(--quiet)
    mkdir -p "$folder"
    [ -f "$folder/build.ninja" ] || cmake -G Ninja -B "$folder" -DCMAKE_REQUIRE_FIND_PACKAGE_GTest=ON "$@" >"$folder/cmake.log" 2>&1 || {
        cat "$folder/cmake.log" >&2
        return 1
    }
    ninja -C "$folder" "${quiet[@]}" "$target"
}

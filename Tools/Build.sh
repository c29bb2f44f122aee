# Sourced by ./play and ./test: installs what is missing and builds. Says nothing while all is well.

here=$(cd "$(dirname "${BASH_SOURCE[0]}")/.." && pwd)

install_packages()
{
	local wanted missing as_root=
	wanted=$(grep -v '^#' "$here/Tools/Packages.txt")
	missing=$(comm -23 <(sort <<<"$wanted") <(dpkg-query -W -f '${db:Status-Status} ${Package}\n' $wanted 2>/dev/null | sed -n 's/^installed //p' | sort))
	[ -z "$missing" ] && return
	if ! command -v apt-get >/dev/null; then
		echo "These packages, or what your system calls them, must be installed first:" $missing >&2
		exit 1
	fi
	[ "$(id -u)" = 0 ] || as_root=sudo
	echo "Installing" $missing
	$as_root apt-get update -qq
	DEBIAN_FRONTEND=noninteractive $as_root apt-get install -y -qq --no-install-recommends $missing >/dev/null
}

# build PRESET TARGET...: a person sees the progress; elsewhere only what went wrong is printed.
build()
{
	local preset=$1 log="$here/Build/$1.log" areas=
	shift
	# Whoever plays between two tests of one area goes on with that area.
	[[ " $* " != *" Pugnar2Tests "* ]] || areas=-DTEST_AREAS=
	install_packages
	mkdir -p "$here/Build"
	(cd "$here" && cmake --preset "$preset" $areas) >"$log" 2>&1 || { cat "$log"; exit 1; }
	if [ -t 1 ]; then
		cmake --build "$here/Build/$preset" --target "$@" || exit 1
	else
		cmake --build "$here/Build/$preset" --target "$@" >"$log" 2>&1 || { (grep -E -A8 'error|FAILED' "$log" || tail "$log") | tail -n 100; exit 1; }
	fi
}

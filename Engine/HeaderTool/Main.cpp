/*
 * Reads the options and a list of header paths, parses each header and writes the generated code.
 * Each reflected header gets its own .generated.h, and all of them are spread over a fixed number
 * of .gen.cpp units. Nothing is written if one header fails. The exit code is 2 for bad options
 * and 1 for errors in headers.
 */
#include "Parser.h"
#include "Writer.h"

#include <cstdio>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <map>

namespace fs = std::filesystem;

namespace
{

std::string ReadFile(const fs::path& Path)
{
	std::ifstream File(Path, std::ios::binary);
	return {std::istreambuf_iterator<char>(File), {}};
}

/** An untouched file keeps its time, so whoever includes it isn't compiled again. */
void WriteIfChanged(const fs::path& Path, const std::string& Text)
{
	if (!fs::exists(Path) || ReadFile(Path) != Text)
		std::ofstream(Path, std::ios::binary) << Text;
}

struct FOptions
{
	std::string Module;
	fs::path Root;
	fs::path Headers;
	fs::path Out;
	/** A large module's code is split into several units, which compile side by side. */
	size_t Units = 1;
};

bool ReadOptions(int Count, char** Arguments, FOptions& Options)
{
	std::map<std::string, std::string> Values;
	// Arguments are taken in pairs of name and value; a last one without a partner is ignored.
	for (int Index = 1; Index + 1 < Count; Index += 2)
		Values[Arguments[Index]] = Arguments[Index + 1];
	Options = {Values["--module"], Values["--root"], Values["--headers"], Values["--out"], 1};
	// std::atoi gives 0 for text that isn't a number. ChooseUnit divides by this count, so it is
	// raised to at least 1.
	if (!Values["--units"].empty())
		Options.Units = std::max(1, std::atoi(Values["--units"].c_str()));
	return !Options.Module.empty() && !Options.Headers.empty() && !Options.Out.empty();
}

/** All headers with reflected types; errors are printed, and counted in the second value. */
std::pair<std::vector<FHeader>, int> ReadHeaders(const FOptions& Options)
{
	std::vector<FHeader> Headers;
	std::map<std::string, std::string> Stems;
	int Errors = 0;
	std::ifstream List(Options.Headers);
	for (std::string Path; std::getline(List, Path);)
	{
		if (Path.empty())
			continue;
		// The try stands inside the loop, so one run reports the errors of all listed headers.
		try
		{
			// The tokens point into Source, which therefore needs a name of its own until
			// ParseHeader has copied what it keeps.
			const std::string Source = ReadFile(Path);
			const std::string Stem = fs::path(Path).stem();
			FHeader Header = ParseHeader(ReadTokens(Source), Stem);
			if (!Header.IsReflected())
				continue;
			// The generated file is named after the stem alone, so a second header of that name
			// would overwrite the first one's. Headers without reflected types have left by now
			// and may share names.
			if (const auto [Other, bNew] = Stems.emplace(Stem, Path); !bNew)
				throw FHeaderError(
					1, Other->second + " has the same name; headers with reflected types need different ones.");
			Header.Stem = Stem;
			Header.Path = fs::path(Path).lexically_relative(Options.Root);
			Headers.push_back(std::move(Header));
		}
		catch (const FHeaderError& Error)
		{
			std::fprintf(stderr, "%s:%d: error: %s\n", Path.c_str(), Error.Line, Error.what());
			++Errors;
		}
	}
	return {std::move(Headers), Errors};
}

/** The same header always goes to the same unit, so that a new one doesn't reshuffle them all. */
size_t ChooseUnit(const FHeader& Header, size_t Units)
{
	size_t Hash = 0;
	// With 4 units, the stem "Ab" gives 65 * 31 + 98 = 2113 and goes to unit 1.
	for (const char Letter : Header.Stem)
		Hash = Hash * 31 + static_cast<unsigned char>(Letter);
	return Hash % Units;
}

void WriteModule(const FOptions& Options, const std::vector<FHeader>& Headers)
{
	fs::create_directories(Options.Out);
	std::vector<std::vector<const FHeader*>> Units(Options.Units);
	for (const FHeader& Header : Headers)
	{
		WriteIfChanged(Options.Out / (Header.Stem + ".generated.h"), WriteGeneratedHeader(Options.Module, Header));
		Units[ChooseUnit(Header, Options.Units)].push_back(&Header);
	}
	// Units without headers are written too, so the set of files depends on the unit count alone.
	for (size_t Unit = 0; Unit < Units.size(); ++Unit)
		WriteIfChanged(Options.Out / (Options.Module + "." + std::to_string(Unit) + ".gen.cpp"),
			WriteGeneratedSource(Options.Module, Units[Unit]));
}

}

int main(int Count, char** Arguments)
{
	FOptions Options;
	if (!ReadOptions(Count, Arguments, Options))
	{
		std::fprintf(stderr, "HeaderTool --module NAME --root DIR --headers LISTFILE --out DIR [--units COUNT]\n");
		return 2;
	}
	const auto [Headers, Errors] = ReadHeaders(Options);
	if (Errors > 0)
		return 1;
	WriteModule(Options, Headers);
}

// Paints one stand-in picture per menu atlas from Atlases.table, so that every screen can be seen.

#include "Effects.h"
#include "Motifs.h"
#include "Muscles.h"
#include "Photographs.h"
#include "Tattoos.h"

#include <SDL2/SDL_ttf.h>

#include <atomic>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <future>
#include <iostream>
#include <map>
#include <sstream>
#include <stdexcept>
#include <thread>

namespace
{
struct FItem
{
	std::string Name;
	FRect Area;
};

struct FAtlas
{
	std::string Name, Folder;
	std::vector<FItem> Items;
	/// 2 for twice as fine as the table has it.
	int Density = 1;

	std::string GetFile() const { return Name + (Density == 2 ? ".2x.png" : ".png"); }
};

std::ifstream Open(const std::filesystem::path& Path)
{
	std::ifstream File(Path);
	if (!File)
		throw std::runtime_error("cannot read " + Path.string());
	return File;
}

/// Calls Row(stream of columns) for every line that is no comment.
template <class F>
void ReadRows(const std::filesystem::path& Path, const F& Row)
{
	std::ifstream File = Open(Path);
	for (std::string Line; std::getline(File, Line);)
	{
		if (Line.empty() || Line.starts_with("//"))
			continue;
		std::istringstream Columns(Line);
		Row(Columns);
	}
}

/// Some lines have no height in the table, or one below 0. Stretched, they show what lies around there.
FRect GetPainted(const FRect& Area)
{
	constexpr int Around = 2;
	return Area.H > 0 ? Area : FRect{Area.X, Area.Y + Area.H - Around, Area.W, 2 * Around - Area.H};
}

std::vector<FAtlas> ReadAtlases(const std::filesystem::path& Content)
{
	std::vector<FAtlas> Atlases;
	std::map<std::string, size_t> Places;
	ReadRows(Content / "Atlases.list",
		[&](std::istream& Columns)
		{
			FAtlas Atlas;
			std::string Condition;
			Columns >> Atlas.Name >> Atlas.Folder >> Condition >> Atlas.Density;
			Places[Atlas.Name] = Atlases.size();
			Atlases.push_back(Atlas);
		});
	ReadRows(Content / "Atlases.table",
		[&](std::istream& Columns)
		{
			std::string Name;
			FItem Item;
			if (!(Columns >> Name >> Item.Name >> Item.Area.X >> Item.Area.Y >> Item.Area.W >> Item.Area.H))
				return;
			Item.Area = GetPainted(Item.Area);
			FAtlas& Atlas = Atlases.at(Places.at(Name));
			for (int* Side : {&Item.Area.X, &Item.Area.Y, &Item.Area.W, &Item.Area.H})
				*Side *= Atlas.Density;
			Atlas.Items.push_back(Item);
		});
	return Atlases;
}

bool Holds(const FRect& Outer, const FRect& Inner)
{
	return Inner.X >= Outer.X && Inner.Y >= Outer.Y && Inner.X + Inner.W <= Outer.X + Outer.W
		&& Inner.Y + Inner.H <= Outer.Y + Outer.H;
}

FPicture Paint(const FAtlas& Atlas)
{
	int Width = 4, Height = 4;
	for (const FItem& Item : Atlas.Items)
	{
		Width = std::max(Width, Item.Area.X + Item.Area.W);
		Height = std::max(Height, Item.Area.Y + Item.Area.H);
	}
	// Even sides, so that the half-size picture has the same proportions.
	FPicture Picture((Width + 1) / 2 * 2, (Height + 1) / 2 * 2);

	for (const FItem& Item : Atlas.Items)
	{
		// Some items are a cut-out of a larger one, as the continents are of the world map.
		const bool CutOut = std::ranges::any_of(
			Atlas.Items, [&](const FItem& Other) { return &Other != &Item && Holds(Other.Area, Item.Area); });
		if (!CutOut && Item.Area.W > 0 && Item.Area.H > 0)
			PaintItem(FPen(Picture, Item.Area), Item.Name);
	}
	return Picture;
}

void PaintAll(const std::vector<FAtlas>& Atlases, const std::filesystem::path& Output, bool Low)
{
	std::atomic<size_t> Next = 0;
	std::vector<std::future<void>> Painters;
	for (unsigned I = 0; I < std::max(1u, std::thread::hardware_concurrency()); ++I)
		Painters.push_back(std::async(std::launch::async,
			[&]
			{
				for (size_t Mine; (Mine = Next++) < Atlases.size();)
				{
					const FAtlas& Atlas = Atlases[Mine];
					const FPicture Picture = Paint(Atlas);
					Picture.SavePng(Output / Atlas.Folder / Atlas.GetFile());
					if (Low)
						Picture.Halved().SavePng(Output / Atlas.Folder / "Low" / Atlas.GetFile());
				}
			}));
	for (std::future<void>& Painter : Painters)
		Painter.get();
}

void PaintScenes(const std::filesystem::path& Folder, bool Low)
{
	const std::pair<const char*, FPicture> Scenes[] = {{"MenuLoadingScreen.png", PaintLoadingScreen()},
		{"MenuBackground.png", PaintMenuBackground()}, {"MenuBoxer.png", PaintMenuBoxer()},
		{"Firework.png", PaintFirework()}};
	for (const auto& [File, Picture] : Scenes)
	{
		Picture.SavePng(Folder / File);
		if (Low)
			Picture.Halved().SavePng(Folder / "Low" / File);
	}
}

std::string FindFont()
{
	for (const char* File : {"/usr/share/fonts/truetype/roboto/unhinted/RobotoCondensed-Bold.ttf",
			 "/usr/share/fonts/truetype/dejavu/DejaVuSansCondensed-Bold.ttf"})
		if (std::filesystem::exists(File))
			return File;
	return "";
}
}

int main(int Count, char** Words)
try
{
	std::vector<std::string> Folders;
	std::string Font = FindFont();
	bool Low = false;
	for (int I = 1; I < Count; ++I)
	{
		if (!strcmp(Words[I], "--low"))
			Low = true;
		else if (!strcmp(Words[I], "--font") && I + 1 < Count)
			Font = Words[++I];
		else
			Folders.push_back(Words[I]);
	}
	if (Folders.size() != 5)
	{
		std::cerr << "AtlasPainter HUD_CONTENT_FOLDER OUTPUT_FOLDER LOOKS_FOLDER BOXERS_TABLE BOXERS_FOLDER [--low] "
					 "[--font FILE]\n"
					 "  writes General/NAME.png and Initial/NAME.png, with --low also half-size copies in their Low "
					 "folders\n";
		return 2;
	}

	TTF_Init();
	FPen::SetFont(Font);
	FPhotograph::Load(Folders[3], Folders[4]);
	const std::vector<FAtlas> Atlases = ReadAtlases(Folders[0]);
	for (const FAtlas& Atlas : Atlases)
		std::filesystem::create_directories(std::filesystem::path(Folders[1]) / Atlas.Folder / (Low ? "Low" : ""));
	PaintAll(Atlases, Folders[1], Low);
	PaintScenes(std::filesystem::path(Folders[1]) / "Initial", Low);
	const std::filesystem::path Looks = Folders[2];
	PaintTattoos(Looks / "Tattoos");
	PaintMuscles(Looks / "Skins" / "Textures");
	PaintEffects(Looks / "FX");
	return 0;
}
catch (const std::exception& Error)
{
	std::cerr << "AtlasPainter: " << Error.what() << "\n";
	return 1;
}

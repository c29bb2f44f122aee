#include "Recipes.h"

#include <filesystem>
#include <fstream>
#include <iostream>
#include <sstream>

/** A line names a sound, its recipe and, if they aren't as usual, its pitch, its length, its number and its volume. */
int main(int Count, char** Arguments)
{
	if (Count != 3)
	{
		std::cerr << "SoundMaker TABLE OUTPUT_FOLDER\n";
		return 2;
	}
	std::ifstream Table(Arguments[1]);
	const std::filesystem::path Folder(Arguments[2]);
	std::string Line;
	uint32_t LineNumber = 0;
	while (std::getline(Table, Line))
	{
		++LineNumber;
		std::istringstream Words(Line);
		std::string Name;
		FOrder Order;
		Order.Seed = LineNumber;
		if (!(Words >> Name) || Name[0] == '#')
			continue;
		Words >> Order.Recipe >> Order.Pitch >> Order.Length >> Order.Seed >> Order.Volume;
		const FWave Wave = MakeSound(Order);
		const std::filesystem::path File = Folder / (Name + ".wav");
		std::filesystem::create_directories(File.parent_path());
		if (Wave.Samples.empty() || !Wave.IsBalanced() || !Wave.Save(File.string()))
		{
			std::cerr << Arguments[1] << ":" << LineNumber << ": " << Name << " can't be made\n";
			return 1;
		}
	}
	return 0;
}

#include <filesystem>
#include <fstream>
#include <string>

int main(int Count, char** Arguments)
{
	std::string Module, Out;
	for (int Index = 1; Index + 1 < Count; Index += 2)
	{
		const std::string Option = Arguments[Index];
		if (Option == "--module")
			Module = Arguments[Index + 1];
		if (Option == "--out")
			Out = Arguments[Index + 1];
	}
	std::filesystem::create_directories(Out);
	std::ofstream(Out + "/" + Module + ".gen.cpp") << "\n";
}

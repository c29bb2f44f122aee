#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <iterator>

#include <sys/resource.h>

namespace fs = std::filesystem;

/** Runs the header tool on headers in a folder of its own. */
class HeaderTool : public testing::Test
{
protected:
	const fs::path Root = fs::temp_directory_path() / ("HeaderTool" + std::to_string(getpid()));
	std::ofstream List;

	HeaderTool()
	{
		fs::create_directories(Root);
		List.open(Root / "Headers.txt");
	}
	~HeaderTool() override { fs::remove_all(Root); }

	void Write(const std::string& Name, const std::string& Text)
	{
		std::ofstream(Root / Name) << Text;
		List << (Root / Name).native() << std::endl;
	}
	std::string Read(const std::string& Name)
	{
		std::ifstream File(Root / Name);
		return {std::istreambuf_iterator<char>(File), {}};
	}
	bool Run()
	{
		// Both programs lie in the same build folder.
		const fs::path Tool = fs::read_symlink("/proc/self/exe").parent_path() / "../Engine/HeaderTool/HeaderTool";
		const std::string Folder = Root.native();
		const std::string Command = Tool.native() + " --module Test --root " + Folder + " --headers " + Folder
			+ "/Headers.txt --out " + Folder + " 2> " + Folder + "/Errors.txt";
		return system(Command.c_str()) == 0;
	}
};

TEST_F(HeaderTool, AnswersBadHeadersWithLineAndSentence)
{
	const std::string Include = "#include \"Bad.generated.h\"\n";
	const std::string Begin = Include + "UCLASS()\nclass UBad : public UObject\n{\n\tGENERATED_BODY()\n";
	const std::pair<std::string, std::string> Cases[] = {
		{"\n#include \"A.h\"\nUCLASS()\nclass UBad : public UObject { GENERATED_BODY() };",
			"2: error: #include \"Bad.generated.h\" is missing"},
		{Include + "#include \"A.h\"\nUCLASS()\nclass UBad : public UObject { GENERATED_BODY() };",
			"1: error: #include \"Bad.generated.h\" must be the last"},
		{Include + "UCLASS()\nclass UBad : public UObject\n{\n};", "3: error: UBad has no GENERATED_BODY()"},
		{Include + "UCLASS()\nclass FBad { GENERATED_BODY() };",
			"3: error: The name of a reflected class begins with U or A"},
		{Include + "class UBad : public UObject { GENERATED_BODY() };", "2: error: GENERATED_BODY() needs UCLASS()"},
		{Begin + "\tUOther* Other;\n};", "6: error: Members of UBad that point to UOther need UPROPERTY()"},
		{Begin + "\tclass UOther* Other;\n};", "6: error: Members of UBad that point to UOther need UPROPERTY()"},
		{Begin + "\tTMap<FName, TArray<const AOther*>> Others;\n};",
			"6: error: Members of UBad that point to AOther need UPROPERTY()"},
		{Begin + "\tUPROPERTY()\n\tint32 A, B;\n};", "6: error: Each UPROPERTY() declares one member"},
		{Begin + "\tUFUNCTION(Server)\n\tvoid Run() {}\n};", "6: error: The body of Run is written by the header tool"},
		{Begin + "\tUPROPERTY(ReplicatedUsing = OnRep_Health)\n\tint32 Health;\n\tvoid OnRep_Health();\n};",
			"6: error: ReplicatedUsing needs a UFUNCTION() of UBad"},
		{Begin + "\tvoid Run(\n", "never closed"},
	};
	for (const auto& [Text, Expected] : Cases)
	{
		List.close();
		List.open(Root / "Headers.txt");
		Write("Bad.h", Text);
		EXPECT_FALSE(Run()) << Text;
		EXPECT_NE(Read("Errors.txt").find(Expected), std::string::npos) << Read("Errors.txt");
	}
}

TEST_F(HeaderTool, AcceptsWhatCanNotDangle)
{
	Write("Good.h", R"(#include "Good.generated.h"
class UOther;
UCLASS()
class GAME_API UGood final : public UObject
{
	GENERATED_BODY()
public:
	UGood() : Numbers{1, 2}, Other(nullptr) {}
	TWeakObjectPtr<UOther> Weak;
	TFunction<void(UOther*)> Callback;
	UOther* Find(UOther* A) const { return A; }
	UClass* Class = nullptr;
	UPROPERTY()
	UOther* Other;
	bool operator<(const UGood&) const;
	int32 Numbers[2];
	enum { Few = 1 << 2 };
};
)");
	EXPECT_TRUE(Run()) << Read("Errors.txt");
	EXPECT_NE(Read("Test.0.gen.cpp").find("TEXT(\"Other\")"), std::string::npos);
}

TEST_F(HeaderTool, ReadsAWholeGameInASecond)
{
	std::string Members;
	for (int Index = 0; Index < 10; ++Index)
		Members += "\t/** Says what it is for. */\n\tUPROPERTY(EditAnywhere, Category = \"Fight\")\n\tTMap<FName, "
				   "UObject*> Member"
			+ std::to_string(Index) + ";\n\tUFUNCTION()\n\tvoid Function" + std::to_string(Index)
			+ "(int32 Number, const FString& Text);\n";
	for (int Index = 0; Index < 1500; ++Index)
	{
		const std::string Name = "Class" + std::to_string(Index);
		Write(Name + ".h",
			"#include \"" + Name + ".generated.h\"\nUCLASS()\nclass U" + Name
				+ " : public UObject\n{\n\tGENERATED_BODY()\n" + Members + "};\n");
	}
	// The time it worked, not the time it waited for a busy machine. The build before the tests counts as a child, too.
	const auto GetSeconds = []
	{
		rusage Usage;
		getrusage(RUSAGE_CHILDREN, &Usage);
		return Usage.ru_utime.tv_sec + Usage.ru_utime.tv_usec / 1e6;
	};
	const double Before = GetSeconds();
	EXPECT_TRUE(Run());
#ifndef PUGNAR_SANITIZE
	EXPECT_LT(GetSeconds() - Before, 1.0);
#endif
}

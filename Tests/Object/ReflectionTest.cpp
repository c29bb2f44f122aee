#include "Object/PropertyKinds.h"
#include "Object/ScriptInterface.h"
#include "Object/ScriptStruct.h"
#include "Object/TestObjects.h"
#include "Object/TypeRegistry.h"

#include <gtest/gtest.h>

TEST(Reflection, FindsTypesByNameWithAndWithoutPrefix)
{
	EXPECT_EQ(FindType<UClass>(TEXT("UTestBoxer")), UTestBoxer::StaticClass());
	EXPECT_EQ(FindType<UClass>(TEXT("testboxer")), UTestBoxer::StaticClass());
	EXPECT_EQ(FindType<UScriptStruct>(TEXT("Round")), FRound::StaticStruct());
	EXPECT_EQ(FindType<UEnum>(TEXT("EPunch")), StaticEnum<EPunch>());
	EXPECT_EQ(FindType<UClass>(TEXT("EPunch")), nullptr);
	EXPECT_EQ(FindType<UClass>(TEXT("UNobody")), nullptr);
	EXPECT_EQ(UTestBoxer::StaticClass()->GetPathName(), TEXT("/Script/Pugnar2Tests.TestBoxer"));
	EXPECT_EQ(UClass::StaticClass()->GetClass(), UClass::StaticClass());
}

TEST(Reflection, EnumsKnowTheirNames)
{
	const UEnum* Enum = StaticEnum<EPunch>();
	EXPECT_EQ(Enum->GetNameStringByValue(5), TEXT("Hook"));
	EXPECT_EQ(Enum->GetNameStringByValue(3), TEXT(""));
	EXPECT_EQ(Enum->GetValueByNameString(TEXT("EPunch::Uppercut")), 6);
	EXPECT_EQ(Enum->GetValueByNameString(TEXT("Kick")), INDEX_NONE);
	EXPECT_EQ(Enum->GetDisplayNameTextByValue(0).ToString(), TEXT("Quick jab"));
	EXPECT_EQ(Enum->GetMaxEnumValue(), 6);
}

TEST(Reflection, CastsToClassesAndInterfaces)
{
	UObject* Plain = NewObject<UTestBoxer>();
	UObject* Content = NewObject<UTestContentBoxer>();
	EXPECT_EQ(Cast<UTestContentBoxer>(Plain), nullptr);
	EXPECT_EQ(Cast<ITestFighter>(Plain), nullptr);
	ITestFighter* Fighter = Cast<ITestFighter>(Content);
	ASSERT_NE(Fighter, nullptr);
	EXPECT_EQ(Fighter->GetStrength(), 100);
	EXPECT_EQ(Cast<UTestBoxer>(Fighter), Content);
	EXPECT_TRUE(Content->GetClass()->ImplementsInterface(UTestFighter::StaticClass()));
	EXPECT_EQ(TScriptInterface<ITestFighter>(Content)->GetStrength(), 100);

	TSubclassOf<UTestContentBoxer> Subclass = UTestBoxer::StaticClass();
	EXPECT_EQ(Subclass.Get(), nullptr);
}

TEST(Reflection, RemoteCallsRunAtOnceWhenValid)
{
	UTestBoxer* Boxer = NewObject<UTestBoxer>();
	Boxer->ServerHeal(5);
	EXPECT_EQ(Boxer->Health, 105);
	Boxer->ServerHeal(-5);
	EXPECT_EQ(Boxer->Health, 105);
}

TEST(Reflection, ContentAnswersEvents)
{
	UTestBoxer* Plain = NewObject<UTestBoxer>();
	EXPECT_EQ(Plain->GetBonus(4), 0);
	EXPECT_EQ(Plain->Describe(TEXT("Text")), TEXT("Text from code"));

	UTestBoxer* Content = NewObject<UTestContentBoxer>();
	EXPECT_EQ(Content->GetBonus(4), 8);
	EXPECT_EQ(Content->Describe(TEXT("Text")), TEXT("Text from content"));
	EXPECT_EQ(ITestFighter::Execute_Greet(Content, TEXT("Joe")), TEXT("Hello Joe"));
	EXPECT_EQ(ITestFighter::Execute_Greet(Plain, TEXT("Joe")), TEXT(""));
}

TEST(Reflection, CallsFunctionsByName)
{
	UTestBoxer* Boxer = NewObject<UTestBoxer>();
	EXPECT_EQ(CallFunctionByName<int32>(Boxer, TEXT("Hit"), 10, EPunch::Hook), 80);
	EXPECT_EQ(CallFunctionByName<int32>(Boxer, TEXT("Hit"), FString(TEXT("10")), EPunch::Hook), 0);
	EXPECT_EQ(CallFunctionByName<int32>(Boxer, TEXT("Kick"), 10), 0);
	EXPECT_EQ(Boxer->Health, 80);
}

struct FPropertyCase
{
	const TCHAR* Property;
	const TCHAR* Text;
	bool bAccepted;
	const TCHAR* Result;
};

class PropertyText : public testing::TestWithParam<FPropertyCase>
{
};

TEST_P(PropertyText, IsReadAndWritten)
{
	const FPropertyCase& Case = GetParam();
	UTestBoxer* Boxer = NewObject<UTestBoxer>();
	const FProperty* Property = Boxer->GetClass()->FindPropertyByName(Case.Property);
	ASSERT_NE(Property, nullptr);
	void* Value = Property->ContainerPtrToValuePtr(Boxer);
	EXPECT_EQ(Property->ImportText(Case.Text, Value), Case.bAccepted);
	EXPECT_EQ(Property->ExportText(Value).ToUtf8(), FString(Case.Result).ToUtf8());
}

INSTANTIATE_TEST_SUITE_P(Cases, PropertyText,
	testing::Values(FPropertyCase{TEXT("Health"), TEXT("-7"), true, TEXT("-7")},
		FPropertyCase{TEXT("Health"), TEXT("seven"), false, TEXT("100")},
		FPropertyCase{TEXT("bStanding"), TEXT("yes"), true, TEXT("True")},
		FPropertyCase{TEXT("Nickname"), TEXT("A \"B\", C"), true, TEXT("A \"B\", C")},
		FPropertyCase{TEXT("Round"), TEXT("(Score=3,Repeats=((Score=1),(Score=2)))"), true,
			TEXT("(Score=3,Winner=None,Repeats=((Score=1,Winner=None,Repeats=()),(Score=2,Winner=None,Repeats=())))")},
		FPropertyCase{TEXT("Round"), TEXT("(Score=3,Nobody=1)"), false, TEXT("(Score=10,Winner=None,Repeats=())")}));

TEST(Reflection, BitFieldsStayApart)
{
	UTestBoxer* Boxer = NewObject<UTestBoxer>();
	const FBoolProperty* Standing = CastField<FBoolProperty>(Boxer->GetClass()->FindPropertyByName(TEXT("bStanding")));
	Standing->SetPropertyValue(Standing->ContainerPtrToValuePtr(Boxer), true);
	EXPECT_TRUE(Boxer->bStanding);
	EXPECT_FALSE(Boxer->bLeftHanded);
	EXPECT_TRUE(Standing->HasMetaData(TEXT("BindWidget")));
	EXPECT_EQ(Standing->GetMetaData(TEXT("Tip")), TEXT("Up or down"));
}

struct FCommandCase
{
	const TCHAR* Command;
	bool bKnown;
	const TCHAR* Shout;
};

class ExecFunctions : public testing::TestWithParam<FCommandCase>
{
};

TEST_P(ExecFunctions, ReadTheirArgumentsFromTheLine)
{
	UTestBoxer* Boxer = NewObject<UTestBoxer>();
	EXPECT_EQ(Boxer->CallFunctionByNameWithArguments(GetParam().Command), GetParam().bKnown);
	EXPECT_EQ(Boxer->LastShout.ToUtf8(), FString(GetParam().Shout).ToUtf8());
}

INSTANTIATE_TEST_SUITE_P(Cases, ExecFunctions,
	testing::Values(
		FCommandCase{TEXT("shout true -3 .5 Float like a butterfly"), true, TEXT("1 -3 0.5 Float like a butterfly")},
		FCommandCase{TEXT("Shout 0 7 2"), true, TEXT("0 7 2.0 ")},
		FCommandCase{TEXT("Shout 1 many 2 Words"), true, TEXT("")}, FCommandCase{TEXT("Hit 10 Jab"), false, TEXT("")},
		FCommandCase{TEXT("Nothing"), false, TEXT("")}));

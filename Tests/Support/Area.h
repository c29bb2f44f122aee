#pragma once

#include <gtest/gtest.h>

/** Leaves only the tests whose files lie in one folder below Tests. False when there are none. */
inline bool SelectArea(const std::string& Area)
{
	const testing::UnitTest& All = *testing::UnitTest::GetInstance();
	std::string Names;
	for (int Suite = 0; Suite < All.total_test_suite_count(); ++Suite)
	{
		const testing::TestSuite& Tests = *All.GetTestSuite(Suite);
		const std::string File = Tests.GetTestInfo(0)->file();
		if (File.find("Tests/" + Area + "/") != std::string::npos)
			Names += std::string(Tests.name()) + ".*:";
	}
	testing::GTEST_FLAG(filter) = Names;
	return !Names.empty();
}

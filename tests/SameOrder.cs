using Xunit.Sdk;
using Xunit.v3;

[assembly: Xunit.TestCollectionOrderer(typeof(Knockabout.Tests.SameOrder))]
[assembly: Xunit.TestMethodOrderer(typeof(Knockabout.Tests.SameOrder))]
[assembly: Xunit.TestCaseOrderer(typeof(Knockabout.Tests.SameOrder))]

namespace Knockabout.Tests;

/// <summary>By name. The usual order follows the folder that the tests lie in, so a failure on one machine could not be repeated on the next.</summary>
public sealed class SameOrder : ITestCollectionOrderer, ITestMethodOrderer, ITestCaseOrderer
{
    public IReadOnlyCollection<T> OrderTestCollections<T>(IReadOnlyCollection<T> testCollections) where T : ITestCollection =>
        [.. testCollections.OrderBy(collection => collection.TestCollectionDisplayName, StringComparer.Ordinal)];

    public IReadOnlyCollection<T?> OrderTestMethods<T>(IReadOnlyCollection<T?> testMethods) where T : notnull, ITestMethod =>
        [.. testMethods.OrderBy(method => method?.MethodName, StringComparer.Ordinal)];

    public IReadOnlyCollection<T> OrderTestCases<T>(IReadOnlyCollection<T> testCases) where T : notnull, ITestCase =>
        [.. testCases.OrderBy(test => test.TestCaseDisplayName, StringComparer.Ordinal)];
}

namespace Match3.Tests;

public class ContextsTests
{
    [Fact]
    public void SharedContextsStayUntilTheyAreDropped()
    {
        var contexts = Contexts.sharedInstance;
        contexts.items.CreateEntity();
        Assert.Same(contexts, Contexts.sharedInstance);

        Contexts.sharedInstance = null;
        Assert.NotSame(contexts, Contexts.sharedInstance);
        Assert.Equal(0, Contexts.sharedInstance.items.CreateEntity().CreationIndex);
    }
}

namespace Kernova.Utils;

/// <summary>The platform's own rating prompt, which only some platforms have.</summary>
public static class NativeReviewRequest
{
    public static bool IsVersionCorrect() => false;

    public static void RequestReview() { }
}

namespace Kernova.AWS.DDB;

/// <summary>Tables in the cloud. Each answer has an error, or what was asked for.</summary>
public interface IDbClient
{
    /// <param name="whenDone">Gets the rows, each by the names of its columns.</param>
    void FromQuery(DbQueryOperationConfig query, Action<Exception?, List<Dictionary<string, object?>>?> whenDone);

    void LoadObject<T>(string hashKey, Action<Exception?, T?> whenDone);

    void SaveObject<T>(T saved, Action<Exception?> whenDone);
}

/// <summary>There is no table yet.</summary>
public sealed class MockDbClient : IDbClient
{
    public void FromQuery(DbQueryOperationConfig query, Action<Exception?, List<Dictionary<string, object?>>?> whenDone) => throw new NotImplementedException();

    public void LoadObject<T>(string hashKey, Action<Exception?, T?> whenDone) => throw new NotImplementedException();

    public void SaveObject<T>(T saved, Action<Exception?> whenDone) => throw new NotImplementedException();
}

/// <summary>Which rows are wanted. Values come by the names that the expression gives them, never as a part of it.</summary>
public sealed record DbQueryOperationConfig(
    string TableName,
    string KeyExpression,
    Dictionary<string, string> KeyExpressionAttributeNames,
    Dictionary<string, string> KeyExpressionAttributeValues,
    string? ProjectionExpression = null,
    string? IndexName = null,
    int Limit = 0,
    bool ScanIndexForward = true)
{
    public override string ToString() =>
        $"TableName: {TableName}, KeyExpression: {KeyExpression}, KeyExpressionAttributeNames: {KeyExpressionAttributeNames.ToDebugString()}, "
        + $"KeyExpressionAttributeValues: {KeyExpressionAttributeValues.ToDebugString()}, ProjectionExpression: {ProjectionExpression}, "
        + $"IndexName: {IndexName}, Limit: {Limit}, ScanIndexForward: {ScanIndexForward}";
}

/// <summary>Fetches rows.</summary>
public sealed class QueryDbCommand<T>(DbQueryOperationConfig query) : AwsBaseCommand
{
    public List<T> ResultList { get; private set; } = [];

    protected override void ProcessObject()
    {
        LogInfo("query with params =", query);
        AwsFacade.DdClient.FromQuery(query, (error, rows) =>
        {
            if (error is not null)
                Fail(error, "Exception while LowLevelQuery with config: " + query);
            else
                Decode(rows);
        });
    }

    private void Decode(List<Dictionary<string, object?>>? rows)
    {
        try
        {
            ResultList = JsonConvert.DeserializeObject<List<T>>(JsonConvert.SerializeObject(rows ?? [])) ?? [];
        }
        catch (JsonException e)
        {
            Fail(e, "Exception while Decode query results");
            return;
        }
        LogInfo("Successfully received", ResultList.Count, typeof(T), "items!");
        NotifySuccess();
    }

    private void Fail(Exception error, string message)
    {
        NotifyExeptionToCrashReport(error, message);
        Terminate();
    }
}

/// <summary>Stores an object as a row.</summary>
public sealed class SaveToDbCommand<T>(T saved) : AwsBaseCommand
{
    protected override void ProcessObject() => AwsFacade.DdClient.SaveObject(saved, error =>
    {
        if (error is null)
        {
            NotifySuccess();
            return;
        }
        NotifyExeptionToCrashReport(error, "Exception while Save object type=" + typeof(T));
        Terminate();
    });
}

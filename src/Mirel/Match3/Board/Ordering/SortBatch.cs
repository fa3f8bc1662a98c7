using System.Collections;

namespace Match3.ECS.RelationSorter;

/// <summary>Types that stay together when everything is put in order.</summary>
public abstract class SortBatch
{
    /// <summary>The direct members, objects and nested groups, in order of addition.</summary>
    public List<Type> Types { get; } = [];

    public virtual IEnumerable<SortBatch> GetBatches() => [this];

    public virtual IEnumerable<Type> GetAllTypes() => Types;
}

/// <summary>A group whose members may stand in any order.</summary>
public class SortBatch<TObject> : SortBatch, IEnumerable<TObject> where TObject : class
{
    private readonly List<TObject> _objects = [];
    private readonly List<SortBatch<TObject>> _batches = [];

    public void Add(TObject member)
    {
        _objects.Add(member);
        Types.Add(member.GetType());
    }

    public void Add(SortBatch<TObject> batch)
    {
        _batches.Add(batch);
        Types.Add(batch.GetType());
    }

    public override IEnumerable<SortBatch> GetBatches() => base.GetBatches().Concat(_batches.SelectMany(batch => batch.GetBatches()));

    public override IEnumerable<Type> GetAllTypes() => Types.Concat(_batches.SelectMany(batch => batch.GetAllTypes()));

    public IEnumerable<TObject> GetAllObjects() => _objects.Concat(_batches.SelectMany(batch => batch.GetAllObjects()));

    public virtual IEnumerable<SortRelation> GetSortRelations() => _batches.SelectMany(batch => batch.GetSortRelations());

    public virtual IEnumerator<TObject> GetEnumerator() => _objects.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}

/// <summary>A group whose members run in the order in which they were added.</summary>
public class SortSequence<TObject> : SortBatch<TObject> where TObject : class
{
    public override IEnumerable<SortRelation> GetSortRelations()
    {
        var order = SortRelation.Create(GetType().Name);
        foreach (var member in this)
            order.Add(member.GetType());
        return base.GetSortRelations().Prepend(order);
    }
}

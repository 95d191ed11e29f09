#pragma once

#include <algorithm>
#include <concepts>
#include <functional>
#include <iterator>
#include <memory>
#include <optional>
#include <ranges>
#include <typeindex>
#include <utility>
#include <vector>

#include "engine/loop/Routine.h"
#include "engine/template/Field.h"
#include "ui/lists/IContentFiller.h"

class ListScrollRect;

/// A row for each record: a copy of a template, which itself is hidden, filled by a function.
///
///     Engine::Field<ListScrollRect> mailList{this, "mailList"};
///     Engine::Field<MailRow> mailTemplate{this, "mailTemplate"};
///     RecordRows mails{mailList};
///
///     mails.Show(*mailTemplate, system.Mails(), &MailRow::SetMail);
///
/// A list has rows only for the records in sight, and fills them again whenever others come into sight. So the function
/// is kept, and must not refer to local variables: no `[&]`.
///
/// A row keeps its record while the player presses one of them or a question that one has asked is open: what Show and
/// Update get then is shown afterwards. What he does himself, such as a click, shows its outcome at once.
///
/// `RecordRows` without a list show all records at once, beside the template.
///
/// Rows of several kinds are added in their order:
///
///     for (const Rank& rank : ranks) {
///         members.Add(*rankTemplate, [name = rank.name](RankRow& row) { row.SetName(name); });
///         members.Add(*memberTemplate, rank.members, &MemberRow::SetMember);
///     }
///     members.Show();
class RecordRows : public Engine::Tracked, public IContentFiller {
public:
    RecordRows() = default;
    explicit RecordRows(const Engine::Field<ListScrollRect>& list) : _list(&list) {}

    /// Shows these records, from the top. `fill` gets a row and its record, and the record's index if it takes one.
    template <class Row, class Records, class Fill>
    void Show(Row& original, Records&& records, Fill fill) {
        Add(original, std::forward<Records>(records), std::move(fill));
        Show();
    }
    /// The same after a change: the list stays where it is.
    template <class Row, class Records, class Fill>
    void Update(Row& original, Records&& records, Fill fill) {
        Add(original, std::forward<Records>(records), std::move(fill));
        Update();
    }
    /// Fills the rows anew, from the same records.
    void Refresh();

    /// Adds rows to those that Show or Update will show next.
    template <class Row, std::ranges::input_range Records, class Fill>
    void Add(Row& original, Records&& records, Fill fill) {
        std::vector<std::ranges::range_value_t<Records>> kept;
        std::ranges::copy(records, std::back_inserter(kept));
        const std::size_t count = kept.size();
        Add({ObjectOf(original), typeid(Fill)}, count,
            [kept = std::move(kept), fill = std::move(fill)](Engine::SceneObject& row, std::size_t index) mutable {
                if constexpr (std::invocable<Fill&, Row&, decltype(kept[index]), int>)
                    std::invoke(fill, RowOf<Row>(row), kept[index], int(index));
                else
                    std::invoke(fill, RowOf<Row>(row), kept[index]);
            });
    }
    /// Adds a single row.
    template <class Row, std::invocable<Row&> Fill>
    void Add(Row& original, Fill fill) {
        Add({ObjectOf(original), typeid(Fill)}, 1,
            [fill = std::move(fill)](Engine::SceneObject& row, std::size_t) mutable {
                std::invoke(fill, RowOf<Row>(row));
            });
    }
    void Show();
    void Update();
    /// Goes on once the rows show what they were given, mostly at once. Never, if they are given something else before.
    void WhenShown(std::function<void()> next);

    /// How many records it has been given, in sight or not.
    int Count() const { return CountOf(_taken ? *_taken : *_shown); }
    /// The rows of this class that can be seen. Those of a list are in no order.
    template <class Row>
    std::vector<Row*> Shown() const {
        std::vector<Row*> shown;
        for (const Kind& kind : _kinds)
            for (const auto& row : kind.rows)
                if (row && row->IsActiveSelf())
                    if (Row* const found = row->template Get<Row>()) shown.push_back(found);
        return shown;
    }

    // For the list.
    int GetItemCount() override { return CountOf(*_shown); }
    int GetItemType(int index) override;
    Engine::SceneObject* GetListItem(int index, int itemType, Engine::SceneObject* row) override;

private:
    using FillRow = std::function<void(Engine::SceneObject& row, std::size_t index)>;

    /// Copies of one template that one function fills, so that no row shows what is left of another kind.
    struct Kind {
        Engine::Ref<Engine::SceneObject> original;
        std::type_index fill;
        std::vector<Engine::Ref<Engine::SceneObject>> rows = {};
    };
    /// Rows of one kind that follow each other.
    struct Run {
        std::size_t kind;
        std::size_t count;
        FillRow fill;
    };
    using Runs = std::vector<Run>;
    static int CountOf(const Runs& runs);

    template <class Row>
    static Engine::SceneObject& ObjectOf(Row& original) {
        if constexpr (std::same_as<Row, Engine::SceneObject>)
            return original;
        else
            return original.GetObject();
    }
    template <class Row>
    static Row& RowOf(Engine::SceneObject& row) {
        if constexpr (std::same_as<Row, Engine::SceneObject>)
            return row;
        else
            return *row.template Get<Row>();
    }

    void Add(Kind kind, std::size_t count, FillRow fill);
    /// Shows what was added as soon as the rows are free.
    void Take(bool beginsAtTop);
    void ShowTaken();
    void FillRows();
    /// Whether the player is busy with one of the rows.
    bool AreInUse() const;
    static Engine::Routine ShowOnceFree(Engine::Ref<RecordRows> self);
    std::size_t PlaceOf(Kind kind);
    static Engine::SceneObject& MakeRow(Kind& kind, Engine::SceneObject* parent);
    void FillBesideTemplates();
    /// The run to which a row belongs and its place there, or null.
    static std::pair<Run*, std::size_t> Find(Runs& runs, int index);

    const Engine::Field<ListScrollRect>* _list = nullptr;
    std::vector<Kind> _kinds;
    Runs _added;
    std::optional<Runs> _taken;                ///< waits for the rows to be free
    std::vector<std::function<void()>> _next;  ///< waits with it
    bool _beginsAtTop = false;
    /// Shared, since a row that is being filled may ask for other records.
    std::shared_ptr<Runs> _shown = std::make_shared<Runs>();
};

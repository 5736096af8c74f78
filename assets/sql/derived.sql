-- Fills the history in a file that has none yet, or lost some of its rows.

-- The games of the time before there was a history: each began and ended. A level of a day was stored
-- with that day's first moment, an hour late where clocks are put forward at midnight; for a player who
-- has travelled far since it is none, and nobody knows the day.
INSERT INTO game_history(kind, game_type, mode, difficulty, level_id, time, time_played, score,
                         mistakes, all_mistakes, day, event_id, event_level)
  WITH games AS (
    SELECT s.*, coalesce(c.time_unix, d.time_unix, s.time_unix) AS ended,
           c.id IS NOT NULL OR d.id IS NOT NULL AS won,
           coalesce(r.time_played, q.time_played, 0) AS time_played,
           coalesce(r.score, q.score, 0) AS score, coalesce(r.mistakes, q.mistakes, 0) AS mistakes,
           CAST(strftime('%s', d.date_unix, 'unixepoch', 'localtime') AS INTEGER) AS first_moment,
           CAST(strftime('%s', d.date_unix + 43200, 'unixepoch', 'localtime', 'start of day')
             AS INTEGER) AS midnight
    FROM started_levels AS s LEFT JOIN completed_levels AS c USING(id)
      LEFT JOIN statistics AS r USING(id) LEFT JOIN dc_completed_levels AS d USING(id)
      LEFT JOIN dc_statistics AS q USING(id))
  SELECT kinds.kind, game_type, mode, difficulty, level_id,
         CAST(strftime('%s', ended, 'unixepoch', 'localtime') AS INTEGER), time_played, score,
         mistakes, mistakes, CASE WHEN abs(first_moment - midnight) <= 3600 THEN midnight ELSE 0 END, 0, ''
  FROM games JOIN (SELECT 0 AS kind UNION SELECT 1 UNION SELECT 2) AS kinds
    ON kinds.kind = 0 OR kinds.kind = CASE WHEN won THEN 1 ELSE 2 END
  WHERE NOT EXISTS (SELECT 1 FROM game_history)
  ORDER BY id, kinds.kind;

-- A month whose days were all won has brought a cup.
INSERT INTO game_history(kind, game_type, mode, difficulty, level_id, time, time_played, score,
                         mistakes, all_mistakes, day, event_id, event_level)
  SELECT 4, 2, mode, 0, 0, max(time), 0, 0, 0, 0,
         CAST(strftime('%s', day, 'unixepoch', 'start of month') AS INTEGER) AS month, 0, ''
  FROM game_history
  WHERE kind = 1 AND game_type = 2 AND day > 0
    AND NOT EXISTS (SELECT 1 FROM game_history WHERE kind = 4)
  GROUP BY month
  HAVING count(DISTINCT day) = julianday(month, 'unixepoch', '+1 month') - julianday(month, 'unixepoch');

// Fills a page with the numbers that the server has put into its body.
const report = JSON.parse(document.body.dataset.report);
const tallestBar = 6;  // rem

function add(parent, tag, text = "") {
    const child = parent.appendChild(document.createElement(tag));
    child.textContent = text;
    return child;
}

for (const number of document.querySelectorAll("[data-number]")) number.textContent = report[number.dataset.number];

const most = Math.max(1, ...report.week.map(([, minutes]) => minutes));
for (const [day, minutes] of report.week) {
    const column = add(document.getElementById("week"), "div", minutes);
    add(column, "i").style.height = `${minutes / most * tallestBar}rem`;
    add(column, "span", day);
}

// A row is some texts and, last, its minutes.
for (const list of document.querySelectorAll(".rows"))
    for (const cells of report[list.id]) {
        const row = add(list, "div");
        cells.forEach((cell, place) => add(row, "span", place < cells.length - 1 ? cell : `${cell} 分钟`));
    }
